using Engine;
using Framework;

namespace Game;

/// <summary>The note that explains the layouts of the furnishing screen and the buttons on their cards.</summary>
sealed class LayoutsNote : FurnishingNote
{
    const float EntryWidth = 380, EntryHeight = 40;

    public LayoutsNote() : base("LayoutsNote")
    {
        Heading.Text = Text.Key("Layouts_Title");
        Lines.Add(new SmallText(Text.Key("Hint_Layout")));
        Lines.Add(CreateRule());
        Lines.Add(new DynamicHeightGridLayoutGroup
        {
            widthPerCell = EntryWidth, Height = 4 * EntryHeight,
            Children =
            [
                CreateEntry("confirm", "Layouts_Set_Up"), CreateEntry("save", "Layouts_Save_Over"),
                CreateEntry("rename", "Rename"), CreateEntry("delete", "Delete"),
            ],
        });
    }

    static Row CreateEntry(string icon, string key) => new()
    {
        Size = new(EntryWidth, EntryHeight), Align = Anchors.Left, Spacing = 10,
        Children =
        [
            new Image($"icons/{icon}") { Size = new(34) },
            new BodyText(Text.Key(key)) { FontSize = 25, WordWrap = false },
        ],
    };
}
