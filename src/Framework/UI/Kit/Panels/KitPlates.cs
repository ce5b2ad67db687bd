using Engine;

namespace Framework;

/// <summary>
/// Base class of small plates and badges: a picture that widens to fit a row of content, and grows with large letters.
/// </summary>
public class Plate : Image
{
    /// <param name="thickness">The height of the picture's lower edge, which the content keeps clear of.</param>
    protected Plate(Picture picture, float height, float margin, float thickness, UIObject[] content) : base(picture)
    {
        MinSize = new(0, height);
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Centre, Spacing = 12, Padding = new(margin, 0, margin, thickness),
            Children = content,
        });
    }
}

/// <summary>The background plate of a HUD counter, such as the player's money.</summary>
public class HudPlate(params UIObject[] content)
    : Plate("kit/hud-plate", height: 72, margin: 28, thickness: 6, content)
{
    /// <summary>Creates the icon that stands before a counter's number.</summary>
    protected static Image CreateIcon(Picture picture) => new(picture) { Size = new(42, 42) };
}

/// <summary>A small white plate that keeps a short text readable on any background.</summary>
public class Tag(params UIObject[] content) : Plate("kit/label", height: 48, margin: 22, thickness: 2, content)
{
    public Tag(Text text) : this(new NameText(text) { FontSize = 24 }) { }
}

/// <summary>A small badge that shows a count on the corner of another UI element.</summary>
public class CountBadge : Plate
{
    public CountBadge(int count)
        : this(new NumberText(Text.Number(count)) { FontSize = 24, Colour = UIColours.Cream }) { }

    CountBadge(NumberText number)
        : base("kit/badge-count", height: 36, margin: 10, thickness: 2, [number]) => Number = number;

    public NumberText Number { get; }
}

/// <summary>A badge with one word that marks something as new to the player.</summary>
public class NewBadge : Image
{
    /// <param name="largeUISize">The size in the large UI, where the word is larger.</param>
    public NewBadge(Text word, float largeUISize = 82) : base("kit/badge-new")
    {
        Add(new Label(word) { FontSize = 21, Weight = FontWeight.ExtraBold, Colour = UIColours.Cream });
        Add(ObjectAdjuster.ForMobileUI(new SetRectWidth(largeUISize), new SetRectHeight(largeUISize)));
    }
}
