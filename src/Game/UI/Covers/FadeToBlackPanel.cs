using System.Collections;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Closes the eyes for a moment: behind it cameras jump from one place to another. A new scene finds them open.</summary>
public sealed class FadeToBlackPanel : LocalUIManager
{
    public FadeToBlackPanel() : base("FadeToBlack") => Add(new Flat { Anchor = Anchors.Fill, Colour = Tone.Ink, CatchesPointer = true });

    public float InDuration { get; set; } = 0.1f;
    public float OutDuration { get; set; } = 0.1f;

    public IEnumerator FadeToBlackRoutine()
    {
        (Active, Alpha, BlocksPointer) = (true, 0, true);
        yield return Tween.Run(this, InDuration, share => Alpha = share, Eases.Linear);
    }

    public IEnumerator FadeFromBlackRoutine()
    {
        float from = Alpha;
        yield return Tween.Run(this, OutDuration, share => Alpha = from * (1 - share), Eases.Linear, done: () => Active = false);
    }

    protected override void Setup() => OnLocationLoadingStateChanged += Reset;
    protected override void Dispose() => OnLocationLoadingStateChanged -= Reset;

    void Reset(SceneLoadingState state)
    {
        if (state != SceneLoadingState.LoadingScene || !Active) return;
        Log.Message("[FadeToBlackPanel] Reset FadePanel during scene load.");
        Tween.StopAll(this);
        Active = false;
    }
}
