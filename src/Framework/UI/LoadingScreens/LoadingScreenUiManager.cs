using Engine;
using static Framework.SceneLoader;

namespace Framework;

/// <summary>
/// The loading screen for scene changes. It fades in and mutes the audio before a scene is replaced, and the scene
/// loader waits for that fade. It is already up when the game starts.
/// </summary>
public sealed class LoadingScreenUiManager : LocalUIManager
{
    const int WarmUpFrames = 2;             // a new scene's first frames are slow, so they stay hidden

    /// <summary>The seconds in which the loading screen covers the old scene, and the audio fades out.</summary>
    public float fadeInDuration = 0.25f;

    /// <summary>The seconds for which the new scene stays covered although it is ready and can be heard.</summary>
    public float timeBeforeFadingOut;

    /// <summary>The seconds in which the loading screen uncovers the new scene. The audio takes twice that.</summary>
    public float fadeOutDuration = 0.25f;

    public LoadingScreenUiManager() : base("LoadingScreen")
    {
        Active = true;
        Add(new LoadingScreenView());
    }

    /// <summary>Fades the loading screen in and the audio out. If no scene is showing, it appears at once.</summary>
    public async Task FadeIn()
    {
        if (LoadingFromEmptyScene)
        {
            Active = true;
            Alpha = 1;
            return;
        }

        FadeVolume(1, 0, fadeInDuration);
        await this.FadeIn(fadeInDuration);
    }

    protected override void Setup() => OnLocationLoadingStateChanged += OnLoadingStateChanged;
    protected override void Dispose() => OnLocationLoadingStateChanged -= OnLoadingStateChanged;

    void OnLoadingStateChanged(SceneLoadingState state)
    {
        if (state is SceneLoadingState.FadeOut) AddAwaitedOperation(0, FadeIn);
        if (state is SceneLoadingState.FadeIn && IsActiveInWorld) AddAwaitedOperation(0, FadeOut);
    }

    async Task FadeOut()
    {
        await new Frames(WarmUpFrames);
        FadeVolume(0, 1, 2 * fadeOutDuration);
        await new RealSeconds(timeBeforeFadingOut);
        await this.FadeOut(LogoReel.IsShown ? 0 : fadeOutDuration);     // the splash screen would hide a fade
    }

    void FadeVolume(float from, float to, float seconds) =>
        SettingID.MasterVolume.GetBehavior<AudioMixerBaseSetting>()?.FadeFromTo(this, from, to, seconds);
}
