using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;
using Engine;

namespace Framework;

/// <summary>
/// Holds the current language, looks up its texts by key and switches languages. A switch loads the new language
/// completely before replacing the old one, so a failed switch changes nothing.
/// </summary>
public static partial class LocalizationManager
{
    const float FadeInSpeed = 15, FadeOutSpeed = 5;         // of the loading screen that hides a switch

    [OutlivesRestart("the loading screen shows texts during a restart")]
    static Language language = Language.None;

    [OutlivesRestart("their texts are in the language")]
    static TranslationSheet[] sheets = [];

    static string? queuedNextLanguage;

    /// <summary>
    /// Raised after the language changed, or text keys were redirected to other texts. Labels follow by themselves;
    /// subscribe only for things that are built from texts, such as signs and pictures.
    /// </summary>
    public static event Action? onLanguageChanged;

    public static event Action? OnDebugModeEnabled;

    /// <summary>The catalogue of the game's languages, loaded on first use.</summary>
    [field: OutlivesRestart("languages do not change while the program runs")]
    public static LocalizationInfoProvider Languages =>
        field ??= ContentLoader.LoadSingle<LocalizationInfoProvider>("content/texts/languages.json");

    /// <summary>The id of the current language, such as "en"; empty until a language is loaded.</summary>
    public static string currentLanguage => language.Info.LanguageID;

    /// <summary>
    /// Whether players can choose the current language. Before that, it shows marked English texts where it has none.
    /// </summary>
    public static bool IsFinished => language.Info.enabled;

    /// <summary>The culture with which the current language formats numbers and changes letter case.</summary>
    public static CultureInfo cultureInfo => language.Culture;

    /// <summary>The order in which the current language sorts names.</summary>
    public static StringComparer NameOrder => StringComparer.Create(cultureInfo, ignoreCase: false);

    /// <summary>The current language's factor on the speed of the typewriter effect in dialogues.</summary>
    public static float charRevealSpeed => language.Info.charSpeedMultiplier;

    /// <summary>The current language's rules for ordinals and spelled-out numbers.</summary>
    public static LocalizedEnumeration Enumeration => language.Info.enumeration;

    /// <summary>All text keys of the current language.</summary>
    public static IEnumerable<string> Keys => language.Texts.Keys;

    /// <summary>Whether a language has been loaded.</summary>
    public static bool IsSetup => language != Language.None;

    public static bool IsSwitchingLanguage { get; private set; }

    /// <summary>Whether the text debug mode is on, in which testers can choose disabled languages too.</summary>
    public static bool IsDebugModeEnabled { get; private set; }

    /// <summary>
    /// The text substitutions that turn placeholders such as "!UISubmit" into the button glyphs of the current input
    /// device, in every label. Call <see cref="Label.RefreshAll"/> after setting them.
    /// </summary>
    public static BaseReplacementPair[] ButtonGlyphPairs { get; set; } = [];

    /// <summary>
    /// Installs the localization hooks of the engine: hyphenation, button glyphs and the money icon in UI labels, and
    /// translation of the texts on 3D models.
    /// </summary>
    public static void ConnectToEngine()
    {
        Label.CommonPreprocessor = static (text, label) =>
        {
            text = ButtonGlyphPairs.ApplyTo(text);
            return label.Hyphenator is { } hyphenate ? hyphenate(text) : Hyphenate(text);
        };
        Clause.Translate = static key => Text.Key(key).GetFirstClean();
        InlinePicture.Register("Symbols", [new("icons/money")]);
    }

    /// <summary>
    /// The start-up step that loads the language of the player's setting, or else the default, and follows that setting
    /// from then on. Throws a <see cref="ContentError"/> if neither can be loaded.
    /// </summary>
    public static async Task InitAsync()
    {
        SettingID.Language.Subscribe(OnLanguageSettingChanged);
        await Setup(SettingID.Language.GetValue(""));
        if (!IsSetup) await Setup(Languages.GetDefault()!.LanguageID);
        if (!IsSetup) throw new ContentError("no language can be loaded");

        SyncLanguageSetting();
    }

    /// <summary>
    /// Switches to a language. A failure is logged and keeps the old language. During another switch the request is
    /// queued, replacing any that was queued before.
    /// </summary>
    public static async Task Setup(string languageID)
    {
        ConnectToEngine();
        if (IsSwitchingLanguage)
        {
            queuedNextLanguage = languageID;
            Log.Warning("User requested a language change while the language was still being loaded. "
                      + $"This lead to the language {languageID} being queued for loading instead.");
            return;
        }

        if (language.Info.HasID(languageID)) return;

        // During start-up and scene changes another loading screen is up already.
        bool isVisible = GameInitializerManaged.initialized && !SceneLoader.isLoadingScene;
        await Switch(languageID, isVisible ? GenericLoadingScreen.Instance : null);
    }

    /// <summary>
    /// Reloads the dialogue scripts and the current language from the files that people edit, and from the translators'
    /// sheets. Does nothing during a switch.
    /// </summary>
    public static Task Refresh() =>
        IsSwitchingLanguage ? Task.CompletedTask : Switch(currentLanguage, loadingScreen: null, isReload: true);

    /// <summary>
    /// Turns on the text debug mode: all languages can be chosen, left Ctrl+L reloads the texts, and the tools for
    /// checking texts in place come into being.
    /// </summary>
    public static void EnableDebugMode()
    {
        if (!IsDebugModeEnabled) GameInitializerManaged.OnLateUpdate += RefreshOnHotkey;
        IsDebugModeEnabled = true;
        OnDebugModeEnabled.InvokeSafely(nameof(LocalizationManager));
    }

    /// <summary>Returns whether the current language has a text key. Key overrides are not consulted.</summary>
    public static bool HasKey(string key) => language.Texts.ContainsKey(key);

    /// <summary>Returns the key to which a text's key is redirected at present, or the key itself.</summary>
    public static string GetCurrentKey(string key) =>
        LocalizedKeyOverrides.TryGetOverrideKey(key, out string? newKey)
            && GetCurrentKey(newKey) is var target && HasKey(target) ? target : key;

    /// <summary>
    /// Looks up the raw alternative wordings of a localized text, following any active redirection of its key.
    /// </summary>
    public static bool TryGetValue(string key, [NotNullWhen(true)] out string[]? variants) =>
        language.Texts.TryGetValue(GetCurrentKey(key), out variants);

    /// <summary>Returns the raw alternative wordings of a key itself, or none. Key overrides are not consulted.</summary>
    public static string[] GetOwnWordings(string key) => language.Texts.GetValueOrDefault(key, []);

    /// <summary>Returns a text with soft hyphens wherever the current language allows a word to break.</summary>
    public static string Hyphenate(string text) => language.Hyphenation.Hyphenate(text);

    /// <summary>
    /// Returns a text with soft hyphens wherever the current language allows a word to break, with other margins than
    /// the language's.
    /// </summary>
    /// <param name="minToStart">The least number of letters before a break.</param>
    /// <param name="minToEnd">One less than the least number of letters after a break.</param>
    public static string Hyphenate(string text, int minToStart, int minToEnd) =>
        language.Hyphenation.Hyphenate(text, minToStart, minToEnd);

    /// <summary>
    /// Returns a title with soft hyphens only in words that may be too long for a line of their own.
    /// </summary>
    public static string HyphenateTitle(string title) =>
        LongWord().Replace(title, static word => Hyphenate(word.Value, minToStart: 3, minToEnd: 2));

    /// <summary>Refreshes all labels and raises <see cref="onLanguageChanged"/>.</summary>
    public static void NotifyTextsChanged()
    {
        Label.RefreshAll();
        onLanguageChanged.InvokeSafely(nameof(LocalizationManager));
    }

    [GeneratedRegex(@"\p{L}{10,}")]
    private static partial Regex LongWord();

    static void RefreshOnHotkey()
    {
        if (Keyboard.IsHeld(Key.LeftControl) && Keyboard.WentDown(Key.L)) _ = Refresh();
    }

    static async void OnLanguageSettingChanged()
    {
        await Setup(SettingID.Language.GetValue(""));
        if (!IsSwitchingLanguage) SyncLanguageSetting();
    }

    /// <summary>Sets the language setting to the language in use, which differs after a failed switch.</summary>
    static void SyncLanguageSetting() => SettingID.Language.TrySetValue(currentLanguage);

    /// <summary>Loads a language and then any queued one, hidden behind the loading screen if one is given.</summary>
    static async Task Switch(string languageID, GenericLoadingScreen? loadingScreen, bool isReload = false)
    {
        IsSwitchingLanguage = true;
        if (isReload)
        {
            await GameDefinition.Current.ReloadDialogues();
            sheets = await ReadSheets();
        }

        if (loadingScreen is not null) await loadingScreen.FadeTo(FadeInSpeed, 1, disableOnZeroAlpha: true);
        await LoadLanguage(languageID);
        IsSwitchingLanguage = false;

        if (queuedNextLanguage is { } next)
        {
            queuedNextLanguage = null;
            await Setup(next);
        }

        if (loadingScreen.Exists()) await loadingScreen.FadeTo(FadeOutSpeed, 0, disableOnZeroAlpha: true);
    }

    /// <summary>Reads the sheets that the catalogue of languages lists. A failing one is logged and left out.</summary>
    static async Task<TranslationSheet[]> ReadSheets()
    {
        var readable = new List<TranslationSheet>();
        foreach (string address in Languages.sourceURLs)
        {
            try
            {
                readable.Add(await TranslationSheet.Read(address));
            }
            catch (ContentError error)
            {
                Log.Error($"[LocalizationManager] {error.Message}");
            }
        }

        return [.. readable];
    }

    /// <summary>Loads a language on a worker thread, makes it current and announces it. Logs a failure.</summary>
    static async Task LoadLanguage(string languageID)
    {
        try
        {
            var info = Languages.GetLocalizationInfo(languageID)
                ?? throw new ContentError($"there is no language '{languageID}'");
            bool isReload = language.Info == info;
            language = await Task.Run(() => Language.Load(info, sheets));

            NotifyTextsChanged();
            if (!isReload) ScriptableEvent.TryInvoke("event_OnLanguageChanged");
        }
        catch (Exception error)
        {
            Log.Error($"[LocalizationManager] Tried to load a language {languageID} that is not in the project, "
                    + $"this is rejected. The language will not change. ({error.Message})");
        }
    }
}
