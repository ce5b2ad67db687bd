using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>
/// The loading screen for scene changes. It fades in and mutes the audio before a scene is replaced, and the scene
/// loader waits for that fade. It is already up when the game starts.
/// </summary>
public sealed class LoadingScreenUiManager : LocalUIManager
{
    const float FadeSeconds = 0.25f;
    const int WarmUpFrames = 2;             // a new scene's first frames are slow, so they stay hidden

    public LoadingScreenUiManager() : base("LoadingScreen")
    {
        Active = true;
        Add(new LoadingScreenView());
    }

    /// <summary>Fades the loading screen in and the audio out. If no scene is showing, it appears at once.</summary>
    public async Task Show()
    {
        if (LoadingFromEmptyScene)
        {
            Active = true;
            Alpha = 1;
            return;
        }

        FadeVolume(1, 0, FadeSeconds);
        await this.FadeIn(FadeSeconds);
    }

    protected override void Setup() => OnLocationLoadingStateChanged += OnLoadingStateChanged;
    protected override void Dispose() => OnLocationLoadingStateChanged -= OnLoadingStateChanged;

    void OnLoadingStateChanged(SceneLoadingState state)
    {
        if (state is SceneLoadingState.FadeOut) AddAwaitedOperation(0, Show);
        if (state is SceneLoadingState.FadeIn && IsActiveInWorld) AddAwaitedOperation(0, Hide);
    }

    async Task Hide()
    {
        await new Frames(WarmUpFrames);
        FadeVolume(0, 1, 2 * FadeSeconds);
        await this.FadeOut(LogoReel.IsShown ? 0 : FadeSeconds);         // the splash screen would hide a fade
    }

    void FadeVolume(float from, float to, float seconds) =>
        SettingID.MasterVolume.GetBehavior<AudioMixerBaseSetting>()?.FadeFromTo(this, from, to, seconds);
}
