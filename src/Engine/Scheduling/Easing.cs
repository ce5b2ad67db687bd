namespace Engine;

/// <summary>
/// An easing function: maps linear progress from 0 to 1 to eased progress, which may overshoot on the way.
/// <see cref="Curve.Evaluate"/> can be used as one.
/// </summary>
public delegate float Ease(float progress);

/// <summary>The standard easing functions for tweens. "In" functions start slowly, "Out" ones end slowly.</summary>
public static class Easing
{
    public static readonly Ease Linear = t => t;

    public static readonly Ease InQuad = t => t * t;
    public static readonly Ease OutQuad = Mirror(InQuad);
    public static readonly Ease InOutQuad = InOut(InQuad);

    public static readonly Ease InCubic = t => t * t * t;
    public static readonly Ease OutCubic = Mirror(InCubic);
    public static readonly Ease InOutCubic = InOut(InCubic);

    public static readonly Ease InExpo = t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static readonly Ease OutExpo = Mirror(InExpo);
    public static readonly Ease InOutExpo = InOut(InExpo);

    public static readonly Ease InBack = t => t * t * (2.7f * t - 1.7f);
    public static readonly Ease OutBack = Mirror(InBack);

    public static readonly Ease OutBounce = Bounce;
    public static readonly Ease InBounce = Mirror(OutBounce);

    public static readonly Ease OutElastic = Elastic(1);
    public static readonly Ease InElastic = Mirror(OutElastic);

    /// <summary>Returns an easing function that overshoots its end and oscillates around it like a spring.</summary>
    /// <param name="amplitude">The strength of the oscillation, at least 1.</param>
    public static Ease Elastic(float amplitude)
    {
        const float Period = 0.3f;
        float phase = Period / MathF.Tau * MathF.Asin(1 / amplitude);
        return t => t switch
        {
            <= 0 => 0,
            >= 1 => 1,
            _ => 1 + amplitude * MathF.Pow(2, -10 * t) * MathF.Sin((t - phase) * MathF.Tau / Period),
        };
    }

    /// <summary>
    /// Returns an easing function that oscillates around 0 and dies down, to be added to a scale or an angle.
    /// </summary>
    /// <param name="swings">The number of oscillations. More than about ten a second blur together.</param>
    /// <param name="elasticity">The factor for the negative half of each swing, from 0 (none) to 1 (full).</param>
    public static Ease Punch(int swings, float elasticity = 1) => t =>
    {
        float swing = MathF.Sin(t * swings * MathF.Tau) * (1 - t);
        return swing < 0 ? swing * elasticity : swing;
    };

    /// <summary>Turns an ease-in function into the matching ease-out function, or vice versa.</summary>
    static Ease Mirror(Ease ease) => t => 1 - ease(1 - t);

    static Ease InOut(Ease easeIn) => t => t < 0.5f ? easeIn(2 * t) / 2 : 1 - easeIn(2 - 2 * t) / 2;

    /// <summary>Eases like a dropped ball: one fall and three smaller bounces, each of them a parabola.</summary>
    static float Bounce(float t)
    {
        return t switch
        {
            < 1 / 2.75f => Parabola(t, 0),
            < 2 / 2.75f => Parabola(t - 1.5f / 2.75f, 0.75f),
            < 2.5f / 2.75f => Parabola(t - 2.25f / 2.75f, 0.9375f),
            _ => Parabola(t - 2.625f / 2.75f, 0.984375f),
        };

        static float Parabola(float fromApex, float apexValue) => 7.5625f * fromApex * fromApex + apexValue;
    }
}
