using Engine;
using Framework;

namespace Game;

/// <summary>
/// Prepares the game for the next visitor of an exhibition: Ctrl+R returns to the main menu without saving, and every
/// start that ends there resets some settings. Works only in a build with the flag
/// <see cref="BuildOptions.Expo"/>.
/// </summary>
public sealed class ExpoManager : Asset, ISetupableAtom
{
    /// <summary>When Ctrl+R returns to the main menu.</summary>
    public Conditional resetCondition = new();

    /// <summary>The settings that get their default value for the next visitor.</summary>
    public SettingID[] settingsToResetOnReload = [];

    public void Setup()
    {
        if (BuildOptions.Expo.IsActive()) Connect();
    }

    /// <summary>Begins to serve the exhibition, whatever the build was made for.</summary>
    public void Connect()
    {
        GameInitializerManaged.OnUpdate += ResetOnKeyChord;
        GameInitializerManaged.OnApplicationInitialized += ResetSettings;
    }

    void ResetOnKeyChord()
    {
        bool isPressed = Keyboard.IsHeld(Key.LeftControl) && Keyboard.WentDown(Key.R);
        if (isPressed && resetCondition.Evaluate()) GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
    }

    void ResetSettings()
    {
        // The restart that loads another run belongs to the same visitor.
        if (!SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)) return;

        foreach (var id in settingsToResetOnReload) SettingsManager.Instance?.TryReset(id);
    }
}
