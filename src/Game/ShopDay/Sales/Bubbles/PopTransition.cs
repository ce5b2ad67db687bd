using Engine;
using Framework;

namespace Game;

/// <summary>
/// The opening and closing of a UI element that needs space among others: first it makes room, and then it pops up in
/// that room. Closing runs the same in reverse.
/// </summary>
sealed class PopTransition(float openSeconds, float closeSeconds)
{
    const float RoomMadeAt = 0.75f, PopBeginsAt = 0.45f;    // fractions of the transition
    const float Overshoot = 1.2f;

    float progress;

    /// <summary>Whether the transition is heading for the open state.</summary>
    public bool IsOpening { get; set; }

    /// <summary>Whether the transition is at its closed end, where the element is invisible.</summary>
    public bool IsClosed => progress == 0;

    /// <summary>The fraction of the element's space that others must leave free, from 0 to 1.</summary>
    public float Room => Interpolation.SmoothStep(0, RoomMadeAt, progress);

    /// <summary>Moves the transition on by the game time of this frame.</summary>
    public void Advance() =>
        progress = Math.Clamp(progress + Clock.Delta / (IsOpening ? openSeconds : -closeSeconds), 0, 1);

    /// <summary>Jumps to the closed state.</summary>
    public void Reset()
    {
        IsOpening = false;
        progress = 0;
    }

    /// <summary>Scales an element to match the transition, or fades it if the player prefers less motion.</summary>
    public void ApplyTo(UIObject element)
    {
        float pop = MathF.Max(0, (progress - PopBeginsAt) / (1 - PopBeginsAt));
        float scale = UIMotion.IsReduced || progress == 1 ? 1 : MathF.Max(EaseOutBack(pop), 0.01f);
        float alpha = UIMotion.IsReduced ? pop : MathF.Min(1, 8 * pop);

        if (element.LocalScale.X != scale) element.LocalScale = new(scale);
        if (element.Alpha != alpha) element.Alpha = alpha;
    }

    /// <summary>Eases out with an overshoot of about 5 %, which stays within the gaps between bubbles.</summary>
    static float EaseOutBack(float t) => 1 + (t - 1) * (t - 1) * ((Overshoot + 1) * (t - 1) + Overshoot);
}
