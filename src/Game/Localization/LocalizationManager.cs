using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// The language the game speaks. Every text a player reads comes from here by its key. A switch reads the new language whole
/// before it takes the place of the old one, so a failing switch changes nothing.
/// </summary>
public static class LocalizationManager
{
    const float CoverSpeed = 15, UncoverSpeed = 5;

    [OutlivesRestart("the loading cover goes on speaking it")] static Language language = Language.None;
    static string? queuedNextLanguage;

    /// <summary>Who shows texts, numbers or dates shows them anew.</summary>
    public static event Action? onLanguageChanged;
    public static event Action? OnDebugModeEnabled;

    [field: OutlivesRestart("languages do not change while the program runs")]
    public static LocalizationInfoProvider Languages => field ??= ContentLoader.LoadSingle<LocalizationInfoProvider>("content/texts/languages.json");

    public static string currentLanguage => language.Info.LanguageID;
    public static CultureInfo cultureInfo => language.Culture;
    public static float charRevealSpeed => language.Info.charSpeedMultiplier;
    public static LocalizedEnumeration Enumeration => language.Info.enumeration;
    public static IEnumerable<string> Keys => language.Texts.Keys;

    /// <summary>True once there is a language.</summary>
    public static bool IsSetup => language != Language.None;
    public static bool IsSwitchingLanguage { get; private set; }

    /// <summary>For testers: languages that are not ready yet can be chosen too.</summary>
    public static bool IsDebugModeEnabled { get; private set; }

    /// <summary>Whoever knows the device in use puts pictures for tokens such as "!UISubmit" here, and then shows all anew.</summary>
    public static BaseReplacementPair[] ButtonGlyphPairs { get; set; } = [];

    /// <summary>A step of the start. From then on the language follows the player's setting.</summary>
    public static async Task InitAsync()
    {
        SettingID.Language.Subscribe(OnLanguageSettingChanged);
        await Setup(SettingID.Language.GetValue(""));
        if (!IsSetup) await Setup(Languages.GetDefault()!.LanguageID);
        if (!IsSetup) throw new ContentError("there is no language that can be read");
        ShowLanguageInSettings();
    }

    public static async Task Setup(string languageID)
    {
        Label.CommonPreprocessor = PreprocessLabelText;
        Clause.Translate = static key => Text.Key(key).GetFirstClean();
        InlinePicture.Register("Symbols", [new("icons/money")]);
        if (IsSwitchingLanguage)
        {
            queuedNextLanguage = languageID;
            Log.Warning("User requested a language change while the language was still being loaded. "
                      + $"This lead to the language {languageID} being queued for loading instead.");
            return;
        }
        if (!language.Info.HasID(languageID)) await Switch(languageID, Cover);
    }

    /// <summary>Reads the texts again, for whoever is writing them.</summary>
    public static Task Refresh() => IsSwitchingLanguage ? Task.CompletedTask : Switch(currentLanguage, cover: null);

    /// <summary>Control and L then read the texts again.</summary>
    public static void EnableDebugMode()
    {
        if (!IsDebugModeEnabled) GameInitializerManaged.OnLateUpdate += RefreshOnKeys;
        IsDebugModeEnabled = true;
        OnDebugModeEnabled.InvokeSafely(nameof(LocalizationManager));
    }

    public static bool HasKey(string key) => language.Texts.ContainsKey(key);

    /// <summary>All variants of a text, as they were written, or of the one that takes its place just now.</summary>
    public static bool TryGetValue(string key, [NotNullWhen(true)] out string[]? variants) =>
        LocalizedKeyOverrides.TryGetOverrideKey(key, out string? other) && TryGetValue(other, out variants) || language.Texts.TryGetValue(key, out variants);

    public static string Hyphenate(string text) => language.Hyphenation.Hyphenate(text);

    /// <summary>Everything on the screen is written anew.</summary>
    public static void NotifyTextsChanged()
    {
        Label.RefreshAll();
        onLanguageChanged.InvokeSafely(nameof(LocalizationManager));
    }

    /// <summary>Prepares the text of every label: replaces button tokens by glyphs and inserts soft hyphens.</summary>
    static string PreprocessLabelText(string text) => Hyphenate(ButtonGlyphPairs.ApplyTo(text));

    static void RefreshOnKeys()
    {
        if (Keyboard.IsHeld(Key.LeftControl) && Keyboard.WentDown(Key.L)) _ = Refresh();
    }

    static async void OnLanguageSettingChanged()
    {
        await Setup(SettingID.Language.GetValue(""));
        if (!IsSwitchingLanguage) ShowLanguageInSettings();
    }

    /// <summary>Where a language cannot be read, the old one stays.</summary>
    static void ShowLanguageInSettings() => SettingID.Language.TrySetValue(currentLanguage);

    /// <summary>Nobody should see texts change one after the other. While the game starts or a scene loads, nobody does.</summary>
    static GenericLoadingScreen? Cover => GameInitializerManaged.initialized && !SceneLoader.isLoadingScene ? GenericLoadingScreen.Instance : null;

    static async Task Switch(string languageID, GenericLoadingScreen? cover)
    {
        IsSwitchingLanguage = true;
        if (cover is not null) await cover.FadeTo(CoverSpeed, 1, disableOnZeroAlpha: true);
        try
        {
            var info = Languages.GetLocalizationInfo(languageID) ?? throw new ContentError($"there is no language '{languageID}'");
            language = await Task.Run(() => Language.Load(info));
            NotifyTextsChanged();
            if (CMSManager.TryGetFirstByPath("event_OnLanguageChanged", out ScriptableEvent? onLanguageChangedEvent)) onLanguageChangedEvent.Invoke();
        }
        catch (Exception error)
        {
            Log.Error($"[LocalizationManager] Tried to load a language {languageID} that is not in the project, this is rejected. "
                    + $"The language will not change. ({error.Message})");
        }
        IsSwitchingLanguage = false;
        if (queuedNextLanguage is { } next)
        {
            queuedNextLanguage = null;
            await Setup(next);
        }
        if (cover.Exists()) await cover.FadeTo(UncoverSpeed, 0, disableOnZeroAlpha: true);
    }
}
