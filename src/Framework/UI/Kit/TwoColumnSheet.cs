using Engine;

namespace Framework;

/// <summary>
/// Base class of the sheets with a wide page on the left, a card that explains it on the right, and buttons below both.
/// </summary>
public abstract class TwoColumnSheet : ScreenSheet
{
    protected const float PageLeft = 84, PageWidth = 1149;
    protected const float CardLeft = 1276, CardWidth = 565;
    protected const float ButtonsTop = 964;

    protected TwoColumnSheet(string name) : base(name) =>
        Place(new Image("mug") { Size = new(320, 280), IsHitTarget = false }, 1640, -150);
}
