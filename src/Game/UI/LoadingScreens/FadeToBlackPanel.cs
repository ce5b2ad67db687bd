using System.Collections;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>
/// A full-screen fade to black and back that hides camera cuts and blocks input meanwhile. A scene change resets it.
/// </summary>
public sealed class FadeToBlackPanel : LocalUIManager
{
    public const float InDuration = 0.1f, HoldDuration = 0.1f, OutDuration = 0.1f;      // seconds

    public FadeToBlackPanel() : base("FadeToBlack")
    {
        Add(new Modal());
        Add(new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Ink, IsHitTarget = true });
    }

    /// <summary>A coroutine that fades the screen to black and leaves it black.</summary>
    public IEnumerator FadeToBlackRoutine()
    {
        yield return Fade(InDuration, static progress => progress, staysActive: true);
    }

    /// <summary>A coroutine that fades the black screen back to clear, from its current opacity.</summary>
    public IEnumerator FadeFromBlackRoutine()
    {
        yield return FadeFromBlack();
    }

    /// <summary>Fades the black screen back to clear, from its current opacity.</summary>
    public Tween FadeFromBlack()
    {
        float from = Active ? Alpha : 0;
        return Fade(OutDuration, progress => from * (1 - progress));
    }

    /// <summary>Fades the screen to black, holds it briefly and fades back.</summary>
    public Tween FadeInOut()
    {
        const float Seconds = InDuration + HoldDuration + OutDuration;
        return Fade(Seconds, static progress =>
            MathF.Min(1, Seconds * MathF.Min(progress / InDuration, (1 - progress) / OutDuration)));
    }

    protected override void Setup() => OnLocationLoadingStateChanged += ResetOnSceneLoad;
    protected override void Dispose() => OnLocationLoadingStateChanged -= ResetOnSceneLoad;

    /// <summary>
    /// Starts animating the opacity of the full-screen black overlay, replacing any fade that is running.
    /// </summary>
    Tween Fade(float seconds, Func<float, float> alphaAt, bool staysActive = false)
    {
        Tween.StopAll(this);
        Active = true;
        return Tween.Run(
            this, seconds, progress => Alpha = alphaAt(progress), Easing.Linear, done: () => Active = staysActive);
    }

    void ResetOnSceneLoad(SceneLoadingState state)
    {
        if (state != SceneLoadingState.LoadingScene || !Active) return;

        Log.Message("[FadeToBlackPanel] Reset FadePanel during scene load.");
        Tween.StopAll(this);
        Active = false;
    }
}
