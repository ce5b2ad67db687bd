namespace Engine;

/// <summary>How a tween spends its time: takes and gives a share from 0 to 1, and may overshoot on the way. A curve's <c>At</c> is one too.</summary>
public delegate float Ease(float share);

/// <summary>"In" begins gently, "Out" ends gently.</summary>
public static class Easing
{
    public static readonly Ease Linear = t => t;
    public static readonly Ease InQuad = t => t * t, OutQuad = Out(InQuad), InOutQuad = InOut(InQuad);
    public static readonly Ease InCubic = t => t * t * t, OutCubic = Out(InCubic), InOutCubic = InOut(InCubic);
    public static readonly Ease InExpo = t => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)), OutExpo = Out(InExpo), InOutExpo = InOut(InExpo);

    /// <summary>Swings back a little first, or beyond the end.</summary>
    public static readonly Ease InBack = t => t * t * (2.7f * t - 1.7f), OutBack = Out(InBack);

    /// <summary>Falls to the end like a ball.</summary>
    public static readonly Ease OutBounce = Fall, InBounce = Out(Fall);

    public static readonly Ease OutElastic = Elastic(1), InElastic = Out(OutElastic);

    /// <summary>Comes to rest at the end like something on a spring, beyond it by up to the amplitude (at least 1).</summary>
    public static Ease Elastic(float amplitude)
    {
        const float Period = 0.3f;
        float shift = Period / MathF.Tau * MathF.Asin(1 / amplitude);
        return t => t <= 0 ? 0 : t >= 1 ? 1 : 1 + amplitude * MathF.Pow(2, -10 * t) * MathF.Sin((t - shift) * MathF.Tau / Period);
    }

    /// <summary>Swings around 0 and comes to rest there: add it to a scale or an angle. About ten swings a second can still be seen as such.</summary>
    /// <param name="swings">There and back, this many times.</param>
    /// <param name="elasticity">How far it swings back beyond its rest: 1 as far as forth, 0 not at all.</param>
    public static Ease Punch(int swings, float elasticity = 1) => t =>
    {
        float swing = MathF.Sin(t * swings * MathF.Tau) * (1 - t);
        return swing < 0 ? swing * elasticity : swing;
    };

    static Ease Out(Ease ease) => t => 1 - ease(1 - t);
    static Ease InOut(Ease ease) => t => t < 0.5f ? ease(2 * t) / 2 : 1 - ease(2 - 2 * t) / 2;

    static float Fall(float t)
    {
        const float Steepness = 7.5625f;
        return t switch
        {
            < 1 / 2.75f => Steepness * t * t,
            < 2 / 2.75f => Steepness * (t -= 1.5f / 2.75f) * t + 0.75f,
            < 2.5f / 2.75f => Steepness * (t -= 2.25f / 2.75f) * t + 0.9375f,
            _ => Steepness * (t -= 2.625f / 2.75f) * t + 0.984375f,
        };
    }
}
