using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>
/// Covers the screen while one scene makes way for another, and hushes everything with it. The change waits until nothing can be
/// seen of it. A start begins covered.
/// </summary>
public sealed class LoadingScreenUiManager : LocalUIManager
{
    const float FadeSeconds = 0.25f;
    const int FramesToDraw = 2;             // what is drawn for the first time takes longer, and nobody should see that

    public LoadingScreenUiManager() : base("LoadingScreen")
    {
        Active = true;
        Add(new LoadingScreenView());
    }

    protected override void Setup() => OnLocationLoadingStateChanged += Follow;
    protected override void Dispose() => OnLocationLoadingStateChanged -= Follow;

    void Follow(SceneLoadingState state)
    {
        if (state is SceneLoadingState.FadeOut) AddAwaitedOperation(0, Cover);
        if (state is SceneLoadingState.FadeIn && IsActiveInWorld) AddAwaitedOperation(0, Uncover);
    }

    public async Task Cover()
    {
        if (LoadingFromEmptyScene)
        {
            (Active, Alpha) = (true, 1);
            return;
        }
        FadeSound(1, 0, FadeSeconds);
        await this.FadeIn(FadeSeconds);
    }

    async Task Uncover()
    {
        await new Frames(FramesToDraw);
        FadeSound(0, 1, 2 * FadeSeconds);
        await this.FadeOut(LogoReel.IsShown ? 0 : FadeSeconds);         // then nobody can see it
    }

    void FadeSound(float from, float to, float seconds) =>
        Tween.Run(this, seconds, share => SettingID.MasterVolume.GetBehavior<AudioMixerBaseSetting>()?.SetMixerValuePercent(float.Lerp(from, to, share)), Easing.Linear);
}
