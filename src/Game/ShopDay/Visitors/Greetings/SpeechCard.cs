using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A paper speech bubble that is as large as its text, with a tail at any of its corners.</summary>
public sealed class SpeechCard : UIObject
{
    const float MaxWidth = 420;

    /// <summary>How far the tip of the tail lies inside the card's side, and beyond its top or bottom edge.</summary>
    public static readonly Vector2 TailTip = new(24, 30);

    readonly Image paper = new("kit/bubble-speech") { Anchor = Anchors.Fill };

    public SpeechCard() : base("speech")
    {
        BlocksPointer = false;
        MinSize = new(120, 80);
        MaxSize = new(MaxWidth, float.PositiveInfinity);
        Add(paper);
        Add(new Column { Anchor = Anchors.Fill, Align = Anchors.Centre, Padding = new(26, 14), Children = [Label] });
    }

    public Label Label { get; } = new BodyText { FontSize = 26, Align = Anchors.Centre };

    /// <summary>
    /// Mirrors the paper. With (1, 1) the tail is at the bottom left, with (-1, -1) at the top right.
    /// </summary>
    public void Mirror(Vector2 signs)
    {
        var scale = new Vector3(signs, 1);
        if (paper.LocalScale != scale) paper.LocalScale = scale;
    }
}
