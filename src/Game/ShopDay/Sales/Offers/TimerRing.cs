using Engine;
using Framework;

namespace Game;

/// <summary>A ring that empties as time runs out, around the number of seconds that are left.</summary>
sealed class TimerRing : UIObject
{
    readonly Image fill = new("kit/progress-ring-fill")
    {
        Anchor = Anchors.Fill, FillDirection = FillDirection.Clockwise,
    };

    readonly NumberText number = new() { Anchor = Anchors.Fill, Align = Anchors.Centre, WordWrap = false };
    int shownSeconds = -1;

    public TimerRing(float diameter, float fontSize) : base("Timer")
    {
        Size = new(diameter);
        number.FontSize = fontSize;
        Children =
        [
            new Image("kit/dot") { Size = new(0.85f * diameter), Colour = UIColours.Cream },
            new Image("kit/progress-ring-track") { Anchor = Anchors.Fill },
            fill,
            number,
        ];
    }

    /// <summary>Shows the time that is left, as a fraction of the whole on the ring and in seconds inside it.</summary>
    public void Show(float fraction, int seconds, bool isUrgent)
    {
        fill.FillAmount = fraction;
        number.Colour = isUrgent ? UIColours.Warning : UIColours.Ink;
        if (seconds == shownSeconds) return;

        shownSeconds = seconds;
        number.Text = Text.Number(seconds);
    }
}
