/*
 * Runs all its fades through Fade, which switches the panel on and lets one tween drive Alpha.
 * FadeToBlackRoutine leaves it on and black, so FadeFromBlackRoutine has to follow, unless a scene
 * load switches it off through Reset.
 */
using System.Collections;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Closes the eyes for a moment: behind it cameras jump from one place to another. A new scene finds them open.</summary>
public sealed class FadeToBlackPanel : LocalUIManager
{
    public const float InDuration = 0.1f, HoldDuration = 0.1f, OutDuration = 0.1f;

    public FadeToBlackPanel() : base("FadeToBlack")
    {
        Add(new Modal());
        Add(new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Ink, IsHitTarget = true });
    }

    public IEnumerator FadeToBlackRoutine()
    {
        yield return Fade(InDuration, static share => share, staysOn: true);
    }

    public IEnumerator FadeFromBlackRoutine()
    {
        // Starts from the present darkness, so an unfinished fade does not jump. A panel that
        // Reset switched off may still hold a high Alpha, hence 0.
        float from = Active ? Alpha : 0;
        yield return Fade(OutDuration, share => from * (1 - share));
    }

    /// <summary>One blink.</summary>
    public Tween FadeInOut()
    {
        const float Seconds = InDuration + HoldDuration + OutDuration;
        // Seconds turns shares into time: of 0.3 s, share 1/6 gives 0.5, and 1/3 to 2/3 stays at
        // 1.
        return Fade(Seconds, static share => MathF.Min(1, Seconds * MathF.Min(share / InDuration, (1 - share) / OutDuration)));
    }

    protected override void Setup() => OnLocationLoadingStateChanged += Reset;
    protected override void Dispose() => OnLocationLoadingStateChanged -= Reset;

    /// <summary>The newest wish counts.</summary>
    Tween Fade(float seconds, Func<float, float> alpha, bool staysOn = false)
    {
        Tween.StopAll(this);
        Active = true;
        return Tween.Run(this, seconds, share => Alpha = alpha(share), Easing.Linear, done: () => Active = staysOn);
    }

    void Reset(SceneLoadingState state)
    {
        if (state != SceneLoadingState.LoadingScene || !Active) return;
        Log.Message("[FadeToBlackPanel] Reset FadePanel during scene load.");
        Tween.StopAll(this);
        Active = false;
    }
}
