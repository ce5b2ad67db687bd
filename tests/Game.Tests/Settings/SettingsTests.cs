using System.Globalization;
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the settings without the rest of the game.</summary>
public sealed class SettingsTests : GameTest
{
    const string Defaults = """
        { "kind": "SettingsManager", "name": "settings", "behaviors": {
            "MasterVolume": { "kind": "FloatBaseSettingValue", "min": 0 },
            "SkipTutorial": "BoolBaseSettingValue", "UpscaleUI": "BoolBaseSettingValue",
            "AutoAdjustQuality": "AutoAdjustQuality" } },
        { "kind": "SettingsTemplate", "name": "defaults",
          "save": { "MasterVolume": "0.5", "SkipTutorial": "0", "UpscaleUI": "1", "AutoAdjustQuality": "0" } },
        { "kind": "SettingsMask", "name": "usual",
          "mask": { "MasterVolume": true, "SkipTutorial": true, "UpscaleUI": false } },
        """;

    string FilePath => Path.Combine(PlayerFolder, $"{Device.Id[..7]}.settings");

    [Fact]
    public async Task Every_setting_has_a_valid_default()
    {
        await CMSManager.BuildCMSTree();
        string log = CaptureLog(() => SettingsManager.InitAsync().Wait());
        Assert.Equal($"Changed Language to: {SettingID.Language.GetValue("")}", log);
        var settings = SettingsManager.Instance!;
        var all = Enum.GetValues<SettingID>();
        Assert.All(all, id => Assert.True(!settings.IsSettingChanged(id) && settings.TryReset(id), $"{id}"));
        Assert.Equal([
            SettingID.HapticStrengthMobile, SettingID.StartupReports, SettingID.DebugLocalizationPreview,
            SettingID.DownloadLocaOnChange, SettingID.DownloadLocaNow, SettingID.DebugHideLocationUI,
        ], all.Where(id => !settings.IsVisible(id)));
    }

    [Fact]
    public async Task Every_setting_has_a_description_and_every_choice_can_be_selected()
    {
        await CMSManager.BuildCMSTree();
        await SettingsManager.InitAsync();
        var choices = SettingsManager.Instance!.behaviors.Values.OfType<ISettingsEnumerator>().ToList();
        Assert.Equal(7, choices.Count);
        foreach (string language in (string[])["de", "en"])
        {
            SetLanguage(language);
            Assert.All(SettingsManager.Instance.behaviors.Values,      // a missing text would be shown as <key>
                static setting => Assert.DoesNotContain('<', setting.GetTooltipData().Body));
            foreach (var setting in choices)
                foreach (var (i, name) in setting.Names.Index())
                {
                    Assert.DoesNotContain('<', name);
                    setting.SetCurrent(i);
                    Assert.Equal(i, setting.GetCurrentIndex());
                }
        }
    }

    [Fact]
    public async Task Every_setting_of_the_player_holds_after_a_restart_and_can_be_reset()
    {
        await StartAll();
        var visible = Enum.GetValues<SettingID>().Where(SettingsManager.Instance!.IsVisible).ToArray();
        foreach (var id in visible) Change(SettingsManager.Instance.Find(id)!);
        await SettingsManager.Instance.Save();
        string[] changed = ReadAll();

        await StartAll();
        Assert.Equal(changed, ReadAll());

        // There is one monitor, and the large UI has a size of its own.
        SettingID[] unchangeable = [SettingID.AutoAdjustQuality, SettingID.Display, SettingID.UIScaling];
        Assert.Equal(unchangeable, visible.Where(static id => !SettingsManager.Instance!.IsSettingChanged(id)));

        SettingsManager.Instance!.ResetAll();
        Assert.DoesNotContain(visible, SettingsManager.Instance.IsSettingChanged);

        string[] ReadAll() => [.. visible.Select(static id => SettingsManager.Instance!.Find(id)!.ToSavableString())];

        static void Change(BaseSettingBehavior setting)
        {
            if (setting is ISettingsEnumerator choice) choice.SetCurrent(choice.GetCurrentIndex() == 0 ? 1 : 0);
            else if (setting is BoolBaseSettingValue toggle) toggle.Value = !toggle.Value;
            else if (setting is FloatBaseSettingValue number) number.Value = (number.Value + number.min) / 2;
            else ((ColorSettingValue)setting).Value = Colour.Magenta;
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("NaN")]
    [InlineData("Infinity")]
    [InlineData("-1e30")]
    [InlineData("1e30")]
    [InlineData("99")]
    [InlineData("null")]
    [InlineData("{}")]
    [InlineData("""{"x":-5,"y":1e9}""")]
    [InlineData("""{"x":320,"y":180}""")]
    [InlineData("""{"r":1e30,"g":0,"b":0,"a":1}""")]
    [InlineData("""{"r":0,"g":0,"b":0,"a":0}""")]
    public async Task No_text_in_the_file_gives_a_setting_a_value_that_the_player_cannot_choose(string text)
    {
        await StartAll();
        foreach (var setting in SettingsManager.Instance!.behaviors.Values)
        {
            string before = setting.ToSavableString();
            if (!setting.TryAssignFromString(text)) Assert.Equal(before, setting.ToSavableString());

            if (setting is FloatBaseSettingValue number) Assert.InRange(number.Value, number.min, number.max);
            if (setting is ResolutionBaseSetting { Value: var size }) Assert.InRange(size.Y, 720, 1080);
            if (setting is ColorSettingValue colour) Assert.Equal(1, colour.Value.A);
        }
    }

    [Theory]
    [InlineData(" -12 ", -12)]
    [InlineData("+3", 3)]
    [InlineData("1.5", 7)]
    [InlineData("1e3", 7)]
    [InlineData("99999999999", 7)]
    [InlineData("", 7)]
    public void A_whole_number_keeps_its_value_when_a_text_is_none(string text, int expected)
    {
        var setting = new IntBaseSetting { Value = 7 };
        Assert.Equal(expected != 7, setting.TryAssignFromString(text));
        Assert.Equal((expected, $"{expected}"), (setting.Value, setting.ToSavableString()));
    }

    [Fact]
    public async Task The_file_has_its_exact_form_and_is_written_only_after_changes()
    {
        await Start(Defaults);
        SettingID.MasterVolume.TrySetValue(0.8f);
        SettingID.SkipTutorial.TrySetValue(true);
        await SettingsManager.Instance!.Save();
        const string Document = """{"entriesDict":{"m_Keys":[10,701]"""
            + ""","m_Values":[{"id":10,"savedValue":"0.8"},{"id":701,"savedValue":"1"}]}}""";
        Assert.Equal(JsonChecksum.Append(Document), File.ReadAllText(FilePath));
        File.Delete(FilePath);
        await SettingsManager.Instance.Save();
        Assert.False(File.Exists(FilePath));
        SettingID.SkipTutorial.TrySetValue(false);
        await SettingsManager.Instance.Save();
        Assert.True(File.Exists(FilePath));
    }

    [Theory]
    [InlineData("""{"id":10,"savedValue":"0.25"}""", 10, "0.25")]
    [InlineData("""{"hash":10,"savedValue":" 25e-2 "}""", 10, "0.25")]
    [InlineData("""{"id":10,"savedValue":"7"}""", 10, "1")]                 // above the maximum
    [InlineData("""{"id":10,"savedValue":"0,25"}""", 10, "0.5")]
    [InlineData("""{"id":10,"savedValue":"NaN"}""", 10, "0.5")]
    [InlineData("""{"id":10,"savedValue":null}""", 10, "0.5")]
    [InlineData("null", 10, "0.5")]
    [InlineData("""{"id":701,"savedValue":"true"}""", 701, "0")]
    [InlineData("""{"id":6005,"savedValue":"0"}""", 6005, "1")]             // hidden from the player
    public async Task Start_up_applies_a_saved_value_only_if_it_is_valid_and_visible(string entry, int id, string value)
    {
        string values = $$"""[{{entry}},{"id":4711,"savedValue":"from later"}]""";
        File.WriteAllText(FilePath, $$$"""{"entriesDict":{"m_Keys":[{{{id}}},4711],"m_Values":{{{values}}}}}""");
        await Start(Defaults);
        Assert.Equal(value, SettingsManager.Instance!.behaviors[(SettingID)id].ToSavableString());
        await SettingsManager.Instance.Save();
        Assert.Contains("from later", File.ReadAllText(FilePath));
    }

    [Theory]
    [InlineData("{")]
    [InlineData("[1, 2]")]
    [InlineData("null")]
    [InlineData("\0\u0001PNG")]
    [InlineData("""{"entriesDict":{"m_Keys":[10],"m_Values":["0.3"]}}""")]
    [InlineData("""{"entriesDict":{"m_Keys":[10],"m_Values":null}}""")]
    [InlineData("""{"entriesDict":[10]}""")]
    [InlineData("""{"entriesDict":{"m_Keys":10,"m_Values":{}}}""")]
    [InlineData("""{"entriesDict":null}""")]
    [InlineData("""{"volume":0.3}""")]
    public async Task An_unreadable_file_loses_only_the_settings_in_it(string text)
    {
        File.WriteAllText(FilePath, text);
        Assert.Single(CaptureLog(() => Start(Defaults).Wait()).Split('\n'));
        Assert.Equal(0.5f, SettingID.MasterVolume.GetValue(0f));
        await SettingsManager.Instance!.Save();
        Assert.Equal(text, File.ReadAllText(Directory.GetFiles(PlayerFolder, "*.broken").Single()));
        File.WriteAllText(FilePath, text);
        SettingID.MasterVolume.TrySetValue(0.75f);
        await Start(Defaults);
        Assert.Equal(0.5f, SettingID.MasterVolume.GetValue(0f));            // from the second copy
    }

    [Fact]
    public async Task Settings_that_could_not_be_written_are_written_later()
    {
        await Start(Defaults);
        foreach (string place in (string[])["", "Backup"])      // a folder in the file's place makes the write fail
            Directory.CreateDirectory(Path.Combine(PlayerFolder, place, Path.GetFileName(FilePath)));
        await SettingsManager.Instance!.Save();
        Assert.True(SettingsManager.SettingsChanged);
        Directory.Delete(FilePath);
        await SettingsManager.Instance.Save();
        Assert.False(SettingsManager.SettingsChanged);
        Assert.True(File.Exists(FilePath));
    }

    [Fact]
    public async Task The_active_mask_and_template_with_the_highest_priority_win()
    {
        await Start(Defaults + """
            { "kind": "SettingsMask", "name": "first", "priority": 1, "mask": { "MasterVolume": false } },
            { "kind": "SettingsMask", "name": "never", "priority": 2, "availabilityCondition": false,
              "mask": { "SkipTutorial": false } },
            { "kind": "SettingsTemplate", "name": "loud", "priority": 1, "save": { "MasterVolume": "1" } }
            """);
        var settings = SettingsManager.Instance!;
        Assert.Equal((false, true, false), (settings.IsVisible(SettingID.MasterVolume),
            settings.IsVisible(SettingID.SkipTutorial), settings.IsVisible(SettingID.Language)));
        Assert.Equal(1, SettingID.MasterVolume.GetValue(0f));
        Assert.True(new SettingVisibleCondition { SettingID = SettingID.SkipTutorial }.Evaluate());
        Assert.False(new SettingVisibleCondition { SettingID = SettingID.Language }.Evaluate());
    }

    [Fact]
    public async Task Listeners_are_called_only_for_real_changes()
    {
        await Start(Defaults);
        var heard = new List<float>();
        void Listen() => heard.Add(SettingID.MasterVolume.GetValue(0f));
        SettingID.MasterVolume.Subscribe(Listen);
        foreach (float volume in (float[])[0.5f, 0.7f, 0.7f, 2, 3])
            Assert.True(SettingID.MasterVolume.TrySetValue(volume));
        Assert.False(SettingID.MasterVolume.TrySetValue(true));
        Assert.True(SettingsManager.Instance!.TryReset(SettingID.MasterVolume));
        SettingID.MasterVolume.Unsubscribe(Listen);
        SettingID.MasterVolume.TrySetValue(0f);
        Assert.Equal([0.7f, 1, 0.5f], heard);
    }

    [Fact]
    public async Task A_setting_that_is_missing_or_of_another_kind_is_logged_when_it_is_needed()
    {
        await Start(Defaults);
        var settings = SettingsManager.Instance!;
        string log = CaptureLog(() =>
        {
            Assert.NotNull(settings.GetSettingBehavior<BaseSettingValue<float>>(SettingID.MasterVolume));
            Assert.Null(settings.GetSettingBehavior<BaseSettingValue<bool>>(SettingID.MasterVolume));
            Assert.Null(settings.GetSettingBehavior<BaseSettingBehavior>(SettingID.Vsync));
        });
        Assert.Equal("Missing entry for setting ID MasterVolume\nMissing entry for setting ID Vsync", log);
    }

    [Fact]
    public async Task An_effect_changes_a_setting_until_it_stops_and_never_in_the_file()
    {
        await Start(Defaults);
        FloatSettingEffect quiet = Create(0.2f), silent = Create(0);
        quiet.Start(GameplayEffect.None);
        silent.Start(GameplayEffect.None);
        Assert.Equal(0, SettingID.MasterVolume.GetValue(1f));

        SettingID.SkipTutorial.TrySetValue(true);
        await SettingsManager.Instance!.Save();
        Assert.Contains("""{"id":10,"savedValue":"0.5"}""", File.ReadAllText(FilePath));

        quiet.Stop(GameplayEffect.None);
        Assert.Equal(0, SettingID.MasterVolume.GetValue(1f));
        silent.Stop(GameplayEffect.None);
        Assert.Equal(0.5f, SettingID.MasterVolume.GetValue(1f));

        quiet.Start(GameplayEffect.None);
        SettingID.MasterVolume.TrySetValue(0.8f);                           // by the player
        quiet.Stop(GameplayEffect.None);
        Assert.Equal(0.8f, SettingID.MasterVolume.GetValue(1f));

        static FloatSettingEffect Create(float volume) => new()
        {
            setting = SettingID.MasterVolume, targetValue = volume,
            behaviorOnStop = SettingsChangeResetBehavior.ResetToPrevious,
        };
    }

    [Theory]
    [InlineData(SettingsChangeResetBehavior.DontResetOnStop, 0.2f, true)]
    [InlineData(SettingsChangeResetBehavior.ResetToTemplate, 0.5f, false)]
    [InlineData(SettingsChangeResetBehavior.ResetToPrevious, 0.8f, false)]
    public async Task An_effect_says_what_becomes_of_its_setting_afterwards(
        SettingsChangeResetBehavior behavior, float volume, bool skipsTutorial)
    {
        await Start(Defaults);
        SettingID.MasterVolume.TrySetValue(0.8f);
        Effect[] effects =
        [
            new FloatSettingEffect
            {
                setting = SettingID.MasterVolume, targetValue = 0.2f, behaviorOnStop = behavior,
            },
            new BoolSettingEffect
            {
                setting = SettingID.SkipTutorial, targetValue = true, behaviorOnStop = behavior,
            },
        ];

        foreach (var effect in effects) effect.Start(GameplayEffect.None);
        Assert.Equal((0.2f, true), GetSettings());
        foreach (var effect in effects) effect.Stop(GameplayEffect.None);
        Assert.Equal((volume, skipsTutorial), GetSettings());

        var misplaced = new FloatSettingEffect { setting = SettingID.SkipTutorial };
        Assert.Contains(
            "Unable to set setting SkipTutorial", CaptureLog(() => misplaced.Start(GameplayEffect.None)));

        static (float, bool) GetSettings() =>
            (SettingID.MasterVolume.GetValue(1f), SettingID.SkipTutorial.GetValue(false));
    }

    [Theory]
    [InlineData(SettingID.SkipTutorial)]
    [InlineData(SettingID.AutoAdjustQuality)]
    public async Task Conditions_follow_a_setting(SettingID id)
    {
        await Start(Defaults);
        var answers = new List<bool>();
        Conditional conditional = (Condition)new SettingValueCondition
        {
            _savableSettingEntry = new() { id = id, savedValue = "1" },
        };
        conditional.Setup(answers.Add);
        id.TrySetValue(true);
        DirtyTrackedValue.RefreshAll();
        conditional.Dispose();
        Assert.Equal([false, true], answers);
    }

    [Theory]
    [InlineData("auto", "de-AT", "de")]
    [InlineData("", "de", "de")]
    [InlineData("AUTO", "fr", "en")]                                        // the game has no French
    [InlineData("DE", "en", "de")]
    [InlineData("xx", "de", "en")]                                          // is refused
    public async Task The_automatic_language_is_the_system_language_if_the_game_has_it(
        string text, string system, string language)
    {
        await StartAll();
        SettingID.Language.TrySetValue("en");
        var before = CultureInfo.CurrentUICulture;
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(system);
        SettingID.Language.GetBehavior<LanguageBaseSetting>()!.TryAssignFromString(text);
        CultureInfo.CurrentUICulture = before;
        Assert.Equal(language, SettingID.Language.GetValue(""));
    }

    [Theory]
    [InlineData("de", "en")]
    [InlineData("en", "de")]
    public void The_detected_language_stays_when_the_system_language_changes(string language, string later)
    {
        Assert.Equal(language, Start(language));
        Assert.Equal(language, Start(later));

        string Start(string system)
        {
            using var game = new GameHost(PlayerFolder, system).UntilIn("MainMenu");
            return LocalizationManager.currentLanguage;
        }
    }

    [Theory]
    [InlineData(SettingID.MasterVolume, 3.5f)]
    [InlineData(SettingID.MusicVolume, -2)]
    [InlineData(SettingID.UISFXVolume, 0)]
    [InlineData(SettingID.WorldSFXVolume, 0)]
    [InlineData(SettingID.AmbientSFXVolume, 0)]
    public async Task Volumes_attenuate_their_mixer_group_from_its_authored_level(SettingID volume, float loudest)
    {
        await StartAll();
        Assert.Equal([loudest, loudest - 6.02f, -80], new[] { 1, 0.5f, 0 }.Select(At));

        float At(float share)
        {
            volume.TrySetValue(share);
            Assert.True(Mixer.TryGetParameter($"{volume}", out float decibels));
            return MathF.Round(decibels, 2);
        }
    }

    [Fact]
    public async Task Frame_limit_and_vsync_follow_the_settings_and_are_lifted_while_loading()
    {
        await StartAll();
        Assert.Equal((60, 1), (Display.FrameRateLimit, Display.SwapInterval));
        SettingID.TargetFrameRate.TrySetValue(30f);
        Assert.Equal((30, 2), (Display.FrameRateLimit, Display.SwapInterval));
        PerformanceManager.IsLoadingMode = true;
        Assert.Equal((-1, 1), (Display.FrameRateLimit, Display.SwapInterval));
        PerformanceManager.IsLoadingMode = false;
        SettingID.Vsync.TrySetValue(false);
        Assert.Equal((30, 1), (Display.FrameRateLimit, Display.SwapInterval));
        SettingsManager.Instance!.ResetAll();
    }

    [Theory]
    [InlineData(60, 144)]
    [InlineData(30, 30)]
    public void A_frame_limit_at_the_maximum_follows_a_faster_monitor(float before, float after)
    {
        TargetFrameRateSetting old = new() { max = 60, Value = before }, next = new() { max = 144 };
        next.TryAssignFromString(old.ToSavableString());
        Assert.Equal(after, next.Value);
    }

    [Fact]
    public async Task Rumble_and_cursor_settings_apply_at_once()
    {
        await StartAll();
        SettingID.HapticStrength.TrySetValue(0.25f);
        SettingID.CameraControlType.TrySetValue(MouseControlType.CornerOnly);
        Assert.Equal((0.25f, true), (HapticPlayer.hapticStrengthMultiplierGamepad, Cursor.IsConfined));
        SettingsManager.Instance!.ResetAll();
        Assert.Equal((1, false), (HapticPlayer.hapticStrengthMultiplierGamepad, Cursor.IsConfined));
    }

    [Theory]
    [InlineData("""{"x":1920,"y":1080}""", true)]
    [InlineData("""{"x":99999,"y":1}""", false)]
    [InlineData("""{"x":99999,"y":720}""", false)]
    [InlineData("""{"x":1280,"y":0}""", false)]
    public void A_resolution_that_no_window_can_have_is_refused(string text, bool isAccepted) =>
        Assert.Equal(isAccepted, new ResolutionBaseSetting().TryAssignFromString(text));

    [Theory]
    [InlineData(1920, 1080, new[] { 720, 768, 1080 })]
    [InlineData(1280, 800, new[] { 800 })]
    [InlineData(1024, 600, new[] { 600 })]
    public void Full_screen_offers_what_the_monitor_supports_undistorted(int width, int height, int[] heights)
    {
        Resolution[] supported =
        [
            new(2560, 1440, 60), new(width, height, 60), new(1366, 768, 60),
            new(1280, 800, 60), new(1280, 720, 60), new(1280, 720, 30), new(640, 360, 60),
        ];
        var offered = ResolutionBaseSetting.GetResolutionsForMonitor(new(width, height, 60), supported);
        Assert.Equal(heights, offered.Select(static size => (int)size.Y));
    }

    [Theory]
    [InlineData(1920, 1040, new[] { 720, 900 })]
    [InlineData(1920, 1080, new[] { 720, 900, 1080 })]
    [InlineData(1024, 600, new[] { 720 })]
    public void A_window_has_the_sizes_that_fit(int width, int height, int[] heights) =>
        Assert.Equal(heights, from size in ResolutionBaseSetting.GetWindowSizes(new(width, height)) select (int)size.Y);

    [Theory]
    [InlineData(WindowMode.Windowed, 320, 200, 1280, 720)]
    [InlineData(WindowMode.Windowed, 1400, 800, 1400, 800)]
    [InlineData(WindowMode.Windowed, 9000, 9000, 1920, 1080)]
    [InlineData(WindowMode.ExclusiveFullScreen, 1919, 1081, 1920, 1080)]
    [InlineData(WindowMode.FullScreenWindow, 1600, 900, 1600, 900)]         // kept for the other modes
    public async Task A_resolution_that_does_not_fit_is_replaced(
        WindowMode mode, int width, int height, int newWidth, int newHeight)
    {
        await StartAll();
        SettingID.FullscreenMode.TrySetValue(mode);
        SettingID.Resolution.TrySetValue(new Vector2(width, height));
        Assert.Equal(new Vector2(newWidth, newHeight), SettingID.Resolution.GetValue(Vector2.Zero));
    }

    [Fact]
    public void Monitors_with_the_same_name_are_told_apart() =>
        Assert.Equal(["Panel", "TV", "Panel 2"], Monitors.NumberDuplicates(["Panel", "TV", "Panel"]));

    [Theory]
    [InlineData(60, new float[] { 30, 60 })]
    [InlineData(75, new[] { 37.5f, 75 })]
    [InlineData(144, new float[] { 36, 72, 144 })]
    public void Vsync_divides_the_refresh_rate_as_far_as_the_limit_allows(float refreshRate, float[] rates) =>
        Assert.Equal(rates, new TargetFrameRateSetting { min = 30, max = refreshRate }.GetAvailableVsyncRefreshRates());

    [Fact]
    public async Task Render_quality_follows_the_graphics_settings()
    {
        await StartAll();
        Assert.Equal(RenderQuality.High, Screen.Quality);
        SettingID.Shadows.TrySetValue(ShadowBaseSetting.ShadowSetting.MediumQuality);
        Assert.Equal(RenderQuality.Medium with { HasAmbientOcclusion = true }, Screen.Quality);
        SettingID.Shadows.TrySetValue(ShadowBaseSetting.ShadowSetting.HighQuality);
        SettingID.AO.TrySetValue(false);
        Assert.Equal(RenderQuality.High with { HasAmbientOcclusion = false }, Screen.Quality);
        SettingID.Shadows.TrySetValue(ShadowBaseSetting.ShadowSetting.LowQuality);
        Assert.Equal(RenderQuality.Low, Screen.Quality);
        SettingID.AA.TrySetValue(AASetting.SMAA);
        SettingID.Shadows.TrySetValue(ShadowBaseSetting.ShadowSetting.Off);
        var off = RenderQuality.Low with { ShadowMapSize = 0, ProxyShadowDownscale = 0 };
        Assert.Equal(off with { AntiAliasing = AntiAliasingMode.EdgeSearch }, Screen.Quality);
        SettingsManager.Instance!.ResetAll();
    }

    [Fact]
    public async Task A_genre_colour_reaches_texts_and_models_at_once()
    {
        await StartAll();
        ModelLibrary.Moods.CreateMood("noon").Apply();
        var label = new Label(Text.Computed(static () => Genre.Drama.ToColor().ToHexString()));
        Assert.Equal("#E4757C", label.ShownText);
        SettingID.DramaColor.TrySetValue<Colour>("#00FF00");
        Assert.Equal("#00FF00", label.ShownText);
        Assert.Equal(Vector3.UnitY, InkOf("drama"));
        ModelLibrary.Moods.CreateMood("dusk").Apply();
        Assert.Equal(Vector3.UnitY, InkOf("drama"));
        Assert.Equal("""{"r":0,"g":1,"b":0,"a":1}""",
            SettingID.DramaColor.GetBehavior<ColorSettingValue>()!.ToSavableString());

        static Vector3 InkOf(string paint) => PaintPalette.Get(ModelLibrary.Moods.PaintIndexOf(paint));
    }

    [Fact]
    public async Task A_sprite_and_an_image_follow_the_colour_of_their_genre()
    {
        await StartAll();
        var sprite = new SpriteRenderer();
        var sign = World.Add(new SceneObject { Components = [sprite] });
        WrittenComponents.Attach<SpriteColorValueSetter>(sign, """ "genre": "Drama" """);
        var setter = new ImageColorValueSetter { genre = Genre.Drama };
        var image = World.Add(new Image { Components = [setter] });

        SettingID.DramaColor.TrySetValue<Colour>("#00FF00");
        Assert.Equal(((Colour)"#00FF00", (Colour)"#00FF00"), (sprite.Colour, image.Colour));
        setter.SetTarget(Genre.Crime);
        SettingID.DramaColor.TrySetValue<Colour>("#0000FF");
        Assert.Equal(((Colour)"#0000FF", Genre.Crime.ToColor()), (sprite.Colour, image.Colour));

        image.Active = false;
        setter.SetTarget(Genre.Drama);
        Assert.Equal(Genre.Crime.ToColor(), image.Colour);
        image.Active = true;
        Assert.Equal((Colour)"#0000FF", image.Colour);
    }

    [Fact]
    public async Task A_colour_that_was_faded_to_grey_gets_its_hue_back()
    {
        await StartAll();
        var colour = SettingID.KidsColor.GetBehavior<ColorSettingValue>()!;
        colour.SetFromHSV((0.5f, 1, 1));
        colour.Set(ColorSettingValue.Channel.S, 0);
        Assert.Equal(Colour.White, colour.Value);

        colour.Set(ColorSettingValue.Channel.H, 0.9f);          // a grey has none to change
        colour.Set(ColorSettingValue.Channel.S, 1);
        Assert.Equal((0.5f, 1, 1), colour.GetHSV());
        Assert.Equal(new(0, 1, 1), colour.Value);
    }

    [Fact]
    public async Task The_large_UI_takes_the_place_of_the_UI_scale_which_stays_for_later()
    {
        await StartAll();
        SettingID.UIScaling.TrySetValue(2f);
        var heard = new List<float>();
        SettingID.UIScaling.Subscribe(() => heard.Add(SettingID.UIScaling.GetValue(0f)));
        SettingID.UpscaleUI.TrySetValue(true);
        Assert.Equal("2", SettingID.UIScaling.GetBehavior<UIScalingSettingValue>()!.ToSavableString());
        SettingID.UpscaleUI.TrySetValue(false);
        Assert.Equal([1, 2], heard);

        SettingID.UpscaleUI.TrySetValue(true);
        SettingID.UIScaling.TrySetValue(0.5f);
        Assert.Equal(1, SettingID.UIScaling.GetValue(0f));
        SettingID.UpscaleUI.TrySetValue(false);
        Assert.Equal(0.5f, SettingID.UIScaling.GetValue(0f));
    }

    static async Task StartAll()
    {
        await CMSManager.BuildCMSTree();
        await SettingsManager.InitAsync();
    }

    static Task Start(string content)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("settings.json", $"[{content}]")]);
        CMSManager.BuildCMSTree(loader.Assets.Values);
        return SettingsManager.InitAsync();
    }
}
