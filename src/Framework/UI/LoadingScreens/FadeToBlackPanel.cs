using System.Collections;
using Engine;
using static Framework.SceneLoader;

namespace Framework;

/// <summary>
/// A fade to black and back that hides camera cuts. What it covers gets no input meanwhile. A scene change resets it.
/// </summary>
public sealed class FadeToBlackPanel : LocalUIManager
{
    readonly ScriptableEvent? scriptableEvent;

    /// <param name="scriptableEvent">An optional event on which the screen fades to black and back.</param>
    public FadeToBlackPanel(ScriptableEvent? scriptableEvent = null) : base("FadeToBlack")
    {
        this.scriptableEvent = scriptableEvent;
        Add(new Modal());
        Add(new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Ink, IsHitTarget = true });
    }

    /// <summary>The seconds in which the screen turns black.</summary>
    public float InDuration { get; init; } = 0.1f;

    /// <summary>The seconds for which <see cref="FadeInOut"/> keeps the screen black.</summary>
    public float HoldDuration { get; init; } = 0.1f;

    /// <summary>The seconds in which the black screen clears.</summary>
    public float OutDuration { get; init; } = 0.1f;

    /// <summary>A coroutine that fades the screen to black and leaves it black.</summary>
    public IEnumerator FadeToBlackRoutine()
    {
        yield return StartFadeToBlack();
    }

    /// <summary>A coroutine that fades the black screen back to clear, from its current opacity.</summary>
    public IEnumerator FadeFromBlackRoutine()
    {
        yield return StartFadeFromBlack();
    }

    /// <summary>Fades the screen to black and leaves it black.</summary>
    public Tween StartFadeToBlack() => Fade(InDuration, static progress => progress, staysActive: true);

    /// <summary>Fades the black screen back to clear, from its current opacity.</summary>
    public Tween StartFadeFromBlack()
    {
        float from = Active ? Alpha : 0;
        return Fade(OutDuration, progress => from * (1 - progress));
    }

    /// <summary>Fades the screen to black, holds it briefly and fades back.</summary>
    public Tween FadeInOut()
    {
        float duration = InDuration + HoldDuration + OutDuration;
        return Fade(duration, progress =>
        {
            float time = progress * duration;
            float timeLeft = duration - time;
            if (time < InDuration) return time / InDuration;
            return timeLeft > 0 ? MathF.Min(1, timeLeft / OutDuration) : 0;
        });
    }

    protected override void Setup()
    {
        scriptableEvent?.AddListener(FadeToBlack);
        OnLocationLoadingStateChanged += ResetOnSceneLoad;
    }

    protected override void Dispose()
    {
        scriptableEvent?.RemoveListener(FadeToBlack);
        OnLocationLoadingStateChanged -= ResetOnSceneLoad;
    }

    void FadeToBlack() => FadeInOut();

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
