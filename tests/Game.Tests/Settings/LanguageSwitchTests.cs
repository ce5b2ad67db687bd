using Engine;
using Xunit;

namespace Game.Tests;

public class LanguageSwitchTests
{
    // What was built in German shows whether anything in the English game was missed.
    [Fact]
    public void All_that_can_be_seen_changes_with_the_language()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
        foreach (string scene in (string[])["MainMenu", "Map"])
        {
            Restart(scene);
            string[] english = Read(), german = Switch("de");
            Assert.NotEqual(english, german);
            Restart(scene);
            Assert.Equal(Read(), german);
            Assert.Equal(english, Switch("en"));
        }

        string[] Switch(string language)
        {
            SettingID.Language.TrySetValue(language);
            game.Until(() => !LocalizationManager.IsSwitchingLanguage && GenericLoadingScreen.Instance is { Active: false });
            return Read();
        }

        void Restart(string scene)
        {
            GameResetter.ReloadGame(scene);
            game.Until(() => !GameInitializerManaged.initialized).UntilIn(scene);
            Clock.Scale = 0;                    // the time played is on the screen, too
            game.Play(1);
        }
    }

    static string[] Read() => [.. World.GetAll<Label>(activeOnly: true).Select(static label => label.ShownText).Where(static text => text != "")];
}
