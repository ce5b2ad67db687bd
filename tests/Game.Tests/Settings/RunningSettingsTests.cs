using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Changes settings in the main menu of the real game.</summary>
public sealed class RunningSettingsTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn("MainMenu").Play(1);

    public void Dispose() => game.Dispose();

    // Compares screens that were built in a language with screens that were switched to it.
    [Fact]
    public void Every_visible_text_changes_with_the_language()
    {
        game.Click("Slot_1").UntilIn("Map");
        Inventory.Instance.money.Set(12_345);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
        string[][] english = Tour(Read);
        Switch("de");
        string[][] german = Tour(Read);
        Assert.All(english.Zip(german), static screen => Assert.NotEqual(screen.First, screen.Second));

        Assert.Equal(english, Tour(() => Switch("en")));        // switched in the main menu, before the later screens
        Switch("de");
        Assert.Equal(english, Tour(() =>
        {
            string[] switched = Switch("en");
            Switch("de");
            return switched;
        }));

        // Visits the main menu, its delete question, the map and the escape menu, and reads each.
        string[][] Tour(Func<string[]> look)
        {
            GameResetter.ReloadGame("MainMenu");
            game.Until(() => !GameInitializerManaged.initialized).UntilIn("MainMenu");
            game.Play(1);
            string[] menu = look(), question = Look("Delete_1");
            game.Click("Cancel").Play(1).Click("Slot_1").UntilIn("Map").Play(1);
            return [menu, question, look(), Look("Escape")];

            string[] Look(string button)
            {
                game.Click(button).Play(1);
                return look();
            }
        }
    }

    [Fact]
    public void The_loading_screen_of_a_language_switch_fades_out_in_the_new_language()
    {
        SettingID.Language.TrySetValue("de");
        game.Until(() => !LocalizationManager.IsSwitchingLanguage);
        var loadingScreen = GenericLoadingScreen.Instance!;
        Assert.Contains(loadingScreen.GetInChildren<Title>()!.ShownText,
            ((LocalizedString)"Loading_Title").GetBaseStrings());
        Assert.Contains(loadingScreen.GetInChildren<HintDisplay>()!.ShownText,
            LocalizationManager.Keys.Select(static key => key.Localize()));
    }

    [Fact]
    public void The_last_of_several_quick_language_choices_wins()
    {
        int switches = 0;
        LocalizationManager.onLanguageChanged += () => switches++;
        SettingID.Language.TrySetValue("de");
        game.Play(0.02f);
        SettingID.Language.TrySetValue("en");
        SettingID.Language.TrySetValue("de");
        Assert.Contains("A blank page", Switch("en"));
        Assert.Equal(("en", "en", 2), (LocalizationManager.currentLanguage, SettingID.Language.GetValue(""), switches));
    }

    [Fact]
    public void Testers_step_through_the_languages_by_keys()
    {
        LocalizationManager.EnableDebugMode();
        string[] languages = [.. LocalizationManager.Languages.Enabled.Select(static language => language.LanguageID)];
        var forwards = languages.Select(_ => Step()).ToArray();
        SimulatedInput.Press(Key.LeftShift);
        var backwards = languages.Select(_ => Step()).ToArray();
        SimulatedInput.Release(Key.LeftShift);

        Assert.Equal([.. languages[1..], languages[0]], forwards);
        Assert.Equal(languages.Reverse(), backwards);

        string Step()
        {
            game.Press(Key.LeftAlt, Key.O).Until(() => !LocalizationManager.IsSwitchingLanguage);
            return LocalizationManager.currentLanguage;
        }
    }

    [Fact]
    public void The_setting_that_reloads_the_texts_turns_itself_off()
    {
        int reloads = 0;
        LocalizationManager.onLanguageChanged += () => reloads++;
        SettingID.DownloadLocaNow.TrySetValue(true);
        game.Until(static () => !SettingID.DownloadLocaNow.GetValue(true));
        Assert.Equal(1, reloads);
    }

    [Fact]
    public void A_language_that_cannot_be_read_is_not_chosen()
    {
        var languages = LocalizationManager.Languages;
        var before = languages.availableLanguages;
        languages.availableLanguages = [.. before, new() { LanguageID = "lost", enabled = true }];
        string[] english = Read(), lost = Switch("lost");
        languages.availableLanguages = before;
        Assert.Equal(english, lost);
        Assert.Equal("en", SettingID.Language.GetValue(""));
    }

    [Fact]
    public void The_UI_scale_follows_its_setting()
    {
        var canvas = UIManager.GetScreen<MainMenuUI>().Canvas!;
        Assert.Equal([new(2600, 1700), new(2260, 1390), new(1920, 1080), new(1820, 1050), new(1720, 1020)],
            new[] { 0, 0.5f, 1, 1.5f, 2 }.Select(Try));
        SettingID.UpscaleUI.TrySetValue(true);
        Assert.Equal(new(1720, 1020), Try(1));
        SettingID.UpscaleUI.TrySetValue(false);
        Assert.Equal(new(1920, 1080), canvas.ReferenceResolution);

        Vector2 Try(float scale)
        {
            SettingID.UIScaling.TrySetValue(scale);
            return canvas.ReferenceResolution;
        }
    }

    [Fact]
    public void The_game_pauses_in_the_background_if_the_setting_is_on()
    {
        Assert.True(Window.RunsInBackground);
        SettingID.RunInBackground.TrySetValue(true);
        Assert.False(Window.RunsInBackground);
        GameResetter.ReloadGame("MainMenu");
        game.Until(() => GameInitializerManaged.initializing);
        Assert.True(Window.RunsInBackground);
        game.UntilIn("MainMenu");
        Assert.False(Window.RunsInBackground);
    }

    string[] Switch(string language)
    {
        SettingID.Language.TrySetValue(language);
        game.Until(() => !LocalizationManager.IsSwitchingLanguage
            && GenericLoadingScreen.Instance is { Active: false });
        return Read();
    }

    static string[] Read() =>
    [
        .. World.GetAll<Label>(activeOnly: true)
            .Select(static label => label.ShownText)
            .Where(static text => text != ""),
    ];
}
