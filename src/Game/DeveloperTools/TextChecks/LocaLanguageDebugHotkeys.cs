using Engine;
using Framework;

namespace Game;

/// <summary>
/// Steps through the languages in the text debug mode, so that a translator sees the same screen in each: left Alt+O
/// leads to the next one, and with left Shift to the previous one.
/// </summary>
static class LocaLanguageDebugHotkeys
{
    public static void Setup() => LocalizationManager.OnDebugModeEnabled += Subscribe;

    static void Subscribe()
    {
        LocalizationManager.OnDebugModeEnabled -= Subscribe;
        GameInitializerManaged.OnUpdate += OnUpdate;
    }

    static void OnUpdate()
    {
        if (!Keyboard.IsHeld(Key.LeftAlt) || !Keyboard.WentDown(Key.O)) return;

        var setting = SettingID.Language.GetBehavior<LanguageBaseSetting>();
        if (Keyboard.IsHeld(Key.LeftShift)) setting?.CycleToNextLanguageBackwards();
        else setting?.CycleToNextLanguage();
    }
}
