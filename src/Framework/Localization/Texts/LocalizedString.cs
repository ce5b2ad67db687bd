namespace Framework;

/// <summary>
/// A reference by key to a text of the current language; content writes it as a bare string. A key may have several
/// alternative wordings. Global placeholders are filled in, and a missing text gives its key in red.
/// </summary>
public sealed class LocalizedString : LocalizedText
{
    public string key = "";

    public override string Name => key;

    public bool IsKeyNullOrEmpty => key == "";

    /// <summary>Whether the text stays the same when a <see cref="LocalizedKeyOverrides"/> replaces its key.</summary>
    public bool IsFixed { get; init; }

    /// <summary>Whether the current language has a text for the key itself. Key overrides are not consulted.</summary>
    public bool Exists => LocalizationManager.HasKey(key);

    /// <summary>
    /// The number of alternative wordings that the text has in the current language; 1 for a missing key.
    /// </summary>
    public override int Entries => Math.Max(1, GetBaseStrings().Length);

    string MissingKeyMarker => $"<color=red><{key}></color>";

    public static implicit operator LocalizedString(string key) => new() { key = key };

    /// <summary>Removes the capitalization marks ("^") from a text. Rich text tags stay.</summary>
    public static string RemoveTags(string text) => text.Replace("^", "");

    /// <summary>
    /// Returns the first wording of the localized text, with global placeholders such as "$DogName" filled in.
    /// </summary>
    public string GetFirst() => GetVariant(0);

    /// <summary>
    /// Returns one of the localized text's alternative wordings at random, without capitalization marks ("^").
    /// </summary>
    public string GetPropertyClean() => RemoveTags(GetProperty());

    /// <summary>
    /// Returns the first of the localized text's alternative wordings, without capitalization marks ("^").
    /// </summary>
    public string GetFirstClean() => RemoveTags(GetFirst());

    /// <summary>
    /// Returns all alternative wordings of the localized text with the global placeholders filled in. A missing text
    /// gives only its key in red.
    /// </summary>
    public string[] GetColonSeparatedStrings() =>
        GetBaseStrings() is { Length: > 0 } variants ? Array.ConvertAll(variants, ParseProperty) : [MissingKeyMarker];

    /// <summary>
    /// Returns all alternative wordings of the localized text with no placeholder filled in; none for a missing key.
    /// </summary>
    public string[] GetBaseStrings() =>
        IsFixed ? LocalizationManager.GetOwnWordings(key)
        : LocalizationManager.TryGetValue(key, out var variants) ? variants
        : [];

    public override string GetVariant(int index) => GetBaseStrings() is { Length: > 0 } variants
        ? ParseProperty(variants[index % variants.Length])
        : MissingKeyMarker;

    public override string ToString() => GetPropertyClean();

    static string ParseProperty(string text) =>
        text.Contains('$') ? GameDefinition.Current.TextReplacements.ApplyTo(text) : text;
}
