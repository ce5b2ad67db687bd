using Engine;

namespace Framework;

/// <summary>
/// An invisible modal layer in front of the whole game UI that blocks all input while the game is busy. Only alerts
/// rank above it.
/// </summary>
public sealed class InputBlocker : Canvas
{
    const int InFrontOfGameUI = 900;

    public InputBlocker() : base("InputBlocker")
    {
        Order = InFrontOfGameUI;
        Add(new Modal { Condition = static () => IsGameBusy, Escape = EscapeResponse.Ignore });
    }

    /// <summary>
    /// Whether a scene change, a restart, a language switch or the deletion of a run is under way, or the generic
    /// loading screen is up.
    /// </summary>
    public static bool IsGameBusy =>
        SceneLoader.isLoadingScene
        || GameResetter.isReloading
        || LocalizationManager.IsSwitchingLanguage
        || SaveManager.IsDeleting
        || GenericLoadingScreen.IsBlocking;
}
