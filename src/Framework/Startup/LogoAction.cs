using Engine;

namespace Framework;

/// <summary>One logo of the splash screen, with its sound and its times in seconds.</summary>
/// <param name="createLogo">Builds the logo. Called on a worker thread.</param>
public sealed class LogoAction(Func<UIObject> createLogo)
{
    public float delayBeforeShowing = 1;
    public float showDuration = 1;

    /// <summary>Whether the logo is left out when the game restarts inside the running process.</summary>
    public bool skipOnRepeat;

    /// <summary>Whether the logo waits until the language is loaded, because it shows a text.</summary>
    public bool isLocalized;

    /// <summary>Name of the sound effect with which the logo fades in, or "" for none.</summary>
    public string sound = "";

    /// <summary>Called when the logo begins to fade in.</summary>
    public Action? onStarted;

    /// <summary>Called when the logo has faded in.</summary>
    public Action? onLogoVisible;

    public UIObject CreateLogo() => createLogo();
}
