using Engine;

namespace Framework;

/// <summary>A title banner: a heading on a ribbon that hooks over the left edge of a page.</summary>
public class Ribbon : Image
{
    const float RightPadding = 64;

    /// <param name="leftPadding">Space before the heading; larger for a ribbon that starts off screen.</param>
    public Ribbon(Text title, bool isTeal = false, float leftPadding = 40)
        : base(isTeal ? "kit/title-ribbon-teal" : "kit/title-ribbon", title.Name)
    {
        Height = 64;
        Title = new Title(title, 30) { Colour = UIColours.Cream };
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Padding = new(leftPadding, 0, RightPadding, 0),
            Children = [Title],
        });
    }

    public Title Title { get; }
}
