using Engine;
using Framework;

namespace Game;

/// <summary>The note that explains the layouts of the furnishing screen and the buttons on their cards.</summary>
sealed class LayoutsNote : FurnishingNote
{
    public LayoutsNote() : base("LayoutsNote")
    {
        Heading.Text = Text.Key("Layouts_Title");
        Lines.Add(new SmallText(Text.Key("Hint_Layout")));
        Lines.Add(CreateRule());
        Lines.Add(new DynamicHeightGridLayoutGroup
        {
            widthPerCell = 200, Height = 80,
            Children =
            [
                CreateEntry("confirm", "Layouts_Set_Up"), CreateEntry("rename", "Rename"),
                CreateEntry("save", "Layouts_Save_Over"), CreateEntry("delete", "Delete"),
            ],
        });
    }

    static Row CreateEntry(string icon, string key) => new()
    {
        Size = new(188, 40), Align = Anchors.Left, Spacing = 10,
        Children =
        [
            new Image($"icons/{icon}") { Size = new(34) },
            new BodyText(Text.Key(key)) { FontSize = 25, MinFontSize = 20, Grow = 1, WordWrap = false },
        ],
    };
}
