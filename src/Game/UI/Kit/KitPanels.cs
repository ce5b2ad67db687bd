using System.Numerics;
using Engine;

namespace Game;

public enum PanelKind { Paper, Card, Night, Inset }

/// <summary>A page, or a piece of card, to print on. Nothing happens when it is pressed.</summary>
public class Panel : Image
{
    const float GrainMargin = 6;

    public Panel(string name = "") : base("kit/panel-paper", name) { }

    public PanelKind Kind
    {
        get;
        init
        {
            field = value;
            Picture = value switch
            {
                PanelKind.Card => "kit/panel-card",
                PanelKind.Night => "kit/panel-night",
                PanelKind.Inset => "kit/panel-inset",
                _ => "kit/panel-paper",
            };
        }
    }

    protected override void DrawAllStates(UIBatcher painter) => Draw(painter);

    protected override void Draw(UIBatcher painter)
    {
        base.Draw(painter);
        if (Kind != PanelKind.Paper) return;
        var inner = Rectangle.FromCorners(Rectangle.BottomLeft + new Vector2(GrainMargin), Rectangle.BottomLeft + Rectangle.Size - new Vector2(GrainMargin));
        painter.Draw("kit/paper-grain", inner, Colour, Fit.Tile);
    }
}

/// <summary>The name of a screen, on a ribbon that hooks over the left edge of a page.</summary>
public class Ribbon : Image
{
    const float TextEnd = 64;

    /// <param name="textStart">More for one that comes in from the edge of the screen.</param>
    public Ribbon(Text title, bool isTeal = false, float textStart = 40) : base(isTeal ? "kit/title-ribbon-teal" : "kit/title-ribbon", title.Name)
    {
        Height = 64;
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Padding = new(textStart, 0, TextEnd, 0),
            Children = [Title = new Title(title, 30) { Colour = UIColours.Cream }],
        });
    }

    public Title Title { get; }
}

/// <summary>A piece of card with something on it, as wide as it needs to be.</summary>
public class Plate : Image
{
    protected Plate(Picture picture, float height, float margin, float thickness, UIObject[] content) : base(picture)
    {
        Height = height;
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Centre, Spacing = 12, Padding = new(margin, 0, margin, thickness), Children = content,
        });
    }
}

/// <summary>Numbers over the world lie on one of these.</summary>
public class HudPlate(params UIObject[] content) : Plate("kit/hud-plate", height: 72, margin: 28, thickness: 6, content);

/// <summary>A word on white card: what stands on the painted ground stands on this.</summary>
public class Tag(params UIObject[] content) : Plate("kit/label", height: 48, margin: 22, thickness: 2, content)
{
    public Tag(Text text) : this(new NameText(text) { FontSize = 24 }) { }
}

public class PriceTag(Text price) : Plate("kit/price-tag", height: 64, margin: 24, thickness: 0, [new UIObject { Width = 40 }, new NumberText(price)]);

/// <summary>How many there are, on the corner of something.</summary>
public class CountBadge : Plate
{
    public CountBadge(int count) : this(new NumberText(Text.Number(count)) { FontSize = 24, Colour = UIColours.Cream }) { }

    CountBadge(NumberText number) : base("kit/badge-count", height: 36, margin: 10, thickness: 2, [number]) => Number = number;

    public NumberText Number { get; }
}

public class NewBadge : Image
{
    public NewBadge(Text word) : base("kit/badge-new") =>
        Add(new Label(word) { FontSize = 21, Weight = FontWeight.ExtraBold, Colour = UIColours.Cream });
}
