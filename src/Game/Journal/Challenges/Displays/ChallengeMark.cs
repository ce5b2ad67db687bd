using Engine;
using Framework;

namespace Game;

/// <summary>
/// What stands in the place of a stamp until it is collected: a ring that fills with the challenge's progress around
/// its counter, the empty place of a challenge without one, or a lock.
/// </summary>
sealed class ChallengeMark : UIObject
{
    const float SignSize = 56, ConfirmSize = 72;
    const float CounterWidth = 112;             // a longer counter breaks into two lines

    readonly Image place = new("kit/stamp-place") { Anchor = Anchors.Fill, IsHitTarget = false };
    readonly Image sign = new() { IsHitTarget = false };
    readonly UIObject ring;
    readonly Image fill = new("kit/progress-ring-fill")
    {
        Anchor = Anchors.Fill, FillDirection = FillDirection.Clockwise, IsHitTarget = false,
    };

    readonly NumberText counterText = new() { Width = CounterWidth, Align = Anchors.Centre };

    public ChallengeMark() : base("Progress")
    {
        Anchor = Anchors.Fill;
        ring = new()
        {
            Anchor = Anchors.Fill,
            Children =
            [
                new Image("kit/progress-ring-track") { Anchor = Anchors.Fill, IsHitTarget = false },
                fill,
                counterText,
            ],
        };
        Children = [place, ring, sign];
    }

    /// <summary>Shows how far a challenge has come that has no stamp yet.</summary>
    public void Show(Challenge challenge)
    {
        bool isOpen = challenge.IsActive;
        bool isDone = challenge.IsCompleted;
        ring.Active = isDone || (isOpen && challenge.ShowCounter());
        place.Active = !ring.Active;
        fill.FillAmount = isDone ? 1 : challenge.GetProgressNormalized(clamped01: true);
        counterText.Text = Text.Verbatim(isDone ? "" : challenge.GetCounterText());

        sign.Active = isDone || !isOpen;
        sign.Picture = isDone ? "icons/confirm" : "icons/lock";
        sign.Size = new(isDone ? ConfirmSize : SignSize);
    }
}
