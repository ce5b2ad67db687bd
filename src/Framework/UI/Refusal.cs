using Engine;

namespace Framework;

/// <summary>
/// Answers a press or a step that changes nothing, so that it can be both heard and seen: with a sound and a
/// shake, or a blink for players who want little motion.
/// </summary>
public sealed class Refusal(UIObject target)
{
    const float ShakeSeconds = 0.3f, BlinkSeconds = 0.24f, BlinkDepth = 0.6f;
    const float EdgeShift = 8;              // canvas units by which the ends of the object move up and down

    Tween? answer;

    public void Play()
    {
        UISounds.Play("sound_Denied");
        Show();
    }

    /// <summary>Shows the refusal without its sound.</summary>
    public void Show()
    {
        answer?.Finish();
        answer = UIMotion.IsReduced ? Blink() : Shake();
    }

    Tween Shake()
    {
        float degrees = float.RadiansToDegrees(EdgeShift / MathF.Max(target.Width / 2, 4 * EdgeShift));
        return target.Shake(new(0, 0, degrees), ShakeSeconds);
    }

    Tween Blink()
    {
        float alpha = target.Alpha;
        return Tween.Run(target, BlinkSeconds, SetDepth, Easing.Linear);

        void SetDepth(float progress) => target.Alpha = alpha * (1 - BlinkDepth * MathF.Sin(MathF.PI * progress));
    }
}
