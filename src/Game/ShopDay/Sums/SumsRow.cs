using Engine;
using Framework;

namespace Game;

/// <summary>One line of the day's sums, under a rule: an icon, a caption and a figure from the day's record.</summary>
sealed class SumsRow : Row, IDataVisualization
{
    readonly NumberText figure = new();
    readonly Func<DayData, int> getFigure;

    public SumsRow(Picture icon, string captionKey, Func<DayData, int> getFigure) : base(captionKey)
    {
        this.getFigure = getFigure;
        Size = new(712, 56);
        Align = Anchors.Left;
        Spacing = 14;
        Padding = new(4, 0);

        Add(new SolidRectangle
        {
            Anchor = Anchors.StretchTop, Height = 2, Colour = UIColours.Kraft, IgnoresLayout = true,
        });
        Add(new Image(icon) { Size = new(40, 40) });
        Add(new BodyText(Text.Key(captionKey)) { Grow = 1, WordWrap = false });
        Add(figure);
    }

    public void Apply(DayData data)
    {
        Active = true;
        figure.Text = Text.Number(getFigure(data));
    }

    public void Hide() => Active = false;
}
