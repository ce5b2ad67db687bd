using Engine;

namespace Game;

/// <summary>
/// A reference by key to a text of the current language; content writes it as a bare string. A key may have several
/// variants. The shared tokens (genre colours, the dog's name) are filled in, and a missing text gives its key in red.
/// </summary>
public sealed class LocalizedString : LocalizedText
{
    public string key = "";

    /// <summary>The replacement pairs of the shared tokens, which every text may use.</summary>
    static readonly BaseReplacementPair[] baseReplacementStack =
    [
        .. GenreUtility.All.Select(CreateColourPair),
        new DynamicReplacementPair("$DogName", static () => GetDogNameKey().Localize()),
    ];

    public override string Name => key;

    public bool IsKeyNullOrEmpty => key == "";

    /// <summary>Whether the current language has a text for the key itself. Key overrides are not consulted.</summary>
    public bool Exists => LocalizationManager.HasKey(key);

    /// <summary>The number of variants of the text in the current language; 1 for a missing key.</summary>
    public int Entries => Math.Max(1, GetBaseStrings().Length);

    string MissingKeyMarker => $"<color=red><{key}></color>";

    public static implicit operator LocalizedString(string key) => new() { key = key };

    /// <summary>Removes the capitalization marks ("^") from a text. Rich text tags stay.</summary>
    public static string RemoveTags(string text) => text.Replace("^", "");

    /// <summary>Returns a random variant of the text, with the shared tokens filled in.</summary>
    public string GetProperty() => GetVariant(Rng.Int(0, int.MaxValue));

    /// <summary>Returns the first variant of the text, with the shared tokens filled in.</summary>
    public string GetFirst() => GetVariant(0);

    /// <summary>Returns a random variant of the text without its capitalization marks.</summary>
    public string GetPropertyClean() => RemoveTags(GetProperty());

    /// <summary>Returns the first variant of the text without its capitalization marks.</summary>
    public string GetFirstClean() => RemoveTags(GetFirst());

    /// <summary>Returns a random variant of the text with the shared tokens and then the given pairs applied.</summary>
    public string GetModifiedProperty(params ReadOnlySpan<BaseReplacementPair> pairs) => pairs.ApplyTo(GetProperty());

    /// <summary>
    /// Returns all variants of the text with the shared tokens filled in, or just the missing-key marker.
    /// </summary>
    public string[] GetColonSeparatedStrings() =>
        GetBaseStrings() is { Length: > 0 } variants ? Array.ConvertAll(variants, ParseProperty) : [MissingKeyMarker];

    /// <summary>Returns all variants of the text as written, with no token filled in; none for a missing key.</summary>
    public string[] GetBaseStrings() => LocalizationManager.TryGetValue(key, out var variants) ? variants : [];

    public override string GetVariant(int index) => GetBaseStrings() is { Length: > 0 } variants
        ? ParseProperty(variants[index % variants.Length])
        : MissingKeyMarker;

    public override LocalizedSentence With(params ReadOnlySpan<BaseReplacementPair> pairs) => new(this, [.. pairs]);

    public override string ToString() => GetPropertyClean();

    static string ParseProperty(string text) => text.Contains('$') ? baseReplacementStack.ApplyTo(text) : text;

    static DynamicReplacementPair CreateColourPair(Genre genre) =>
        new($"${genre}Color", () => genre.ToColor().ToHexString());

    static string GetDogNameKey()
    {
        string key = GameState.IsSetup ? GameState.GetString("$DogName") : "";
        return key == "" ? "Missing_Dog_Name" : key;
    }
}
