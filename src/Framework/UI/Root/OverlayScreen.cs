using Engine;

namespace Framework;

/// <summary>
/// Base class of the screens that lie over any other screen, such as the settings. They lead back to where they were
/// opened, and a change of scene closes them.
/// </summary>
public abstract class OverlayScreen : LocalUIManager
{
    protected const float FadeSeconds = 0.25f;

    protected OverlayScreen(string name) : base(name)
    {
        IsHitTarget = true;
        Add(new Modal());
    }

    /// <summary>Whether the screen is open, and not fading out.</summary>
    protected bool IsOpen => Active && !IsLeavingSelf;

    /// <summary>The name of the sound with which the screen opens.</summary>
    protected virtual string OpenSound => "sound_PageTurn";

    /// <summary>The name of the sound with which the screen closes.</summary>
    protected virtual string CloseSound => "sound_Back";

    /// <summary>Opens the screen over the current one. Does nothing if it is open.</summary>
    public virtual void Open()
    {
        if (IsOpen) return;

        UISounds.Play(OpenSound);
        this.FadeIn(FadeSeconds);
    }

    /// <summary>Closes the screen. Does nothing if it is closed.</summary>
    public virtual void Close()
    {
        if (!IsOpen) return;

        UISounds.Play(CloseSound);
        this.FadeOut(FadeSeconds);
    }

    protected override void Setup() => SceneLoader.OnLocationLoadingStateChanged += CloseOnSceneChange;
    protected override void Dispose() => SceneLoader.OnLocationLoadingStateChanged -= CloseOnSceneChange;

    void CloseOnSceneChange(SceneLoader.SceneLoadingState state) => Close();
}
