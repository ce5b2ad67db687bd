using Engine;
using Framework;

namespace Game;

/// <summary>The note that shows, as a ring and in words, how many of the shop's book positions are filled.</summary>
sealed class ShopFillNote : PinnedNote
{
    static readonly Gradient tint = new Dictionary<float, Colour>
    {
        [0] = UIColours.Warning, [0.5f] = UIColours.Ink, [1] = UIColours.GoodNews,
    };

    public ShopFillNote() : base("Filled")
    {
        var ring = new Image("kit/progress-ring-fill")
        {
            Anchor = Anchors.Fill, FillDirection = FillDirection.Clockwise,
        };
        var number = new NumberText { FontSize = 36 };
        var places = new NameText
        {
            FontSize = 26, Align = Anchors.Top, Components = [LongRow.Adjust(new SetEnabled(false))],
        };
        var remark = new SmallText
        {
            FontSize = 24, Align = Anchors.Top, Height = 64,
            Components = [ObjectAdjuster.ForMobileUI(new SetEnabled(false))],
        };

        Lines.Add(new UIObject
        {
            Children = [new Image("kit/progress-ring-track") { Size = new(120, 120), Children = [ring, number] }],
        });
        Lines.Add(places);
        Lines.Add(remark);

        var display = new StockedBooksOutOfTotalDisplay(places)
        {
            template = "Stocking_Places",
            totalReached = () => remark.Text = Text.Key("Stocking_Full"),
            totalNotReached = () => remark.Text = Text.Key(ring.FillAmount < 0.5f ? "Stocking_Empty" : "Stocking_Gaps"),
        };
        display.AddValueChangedListener(books =>
        {
            number.Text = Text.Number(books);
            ring.FillAmount = (float)books / Inventory.Instance.shelfManager.totalCapacity;
        });
        display._aintTextTinterUI = new(display, number, tint);
        Add(display._aintTextTinterUI);
        Add(display);
        Add(LongRow.Adjust(new SetRectWidth(LongRow.NoteWidth)));
    }
}
