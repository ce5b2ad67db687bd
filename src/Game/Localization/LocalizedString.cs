using Engine;

namespace Game;

/// <summary>
/// A text by its key, for code and content alike; a plain text converts to one. A key may have several variants, of which one
/// is drawn each time. The colours of the genres and the dog's name are filled in, a missing text shows its key in red.
/// </summary>
public sealed class LocalizedString
{
    public string key = "";

    static readonly BaseReplacementPair[] baseReplacementStack =
    [
        .. GenreUtility.All.Select(genre => new DynamicReplacementPair($"${genre}Color", () => GenreUtility.ToColor(genre).ToHexString())),
        new DynamicReplacementPair("$DogName", static () => DogName().Localize()),
    ];

    public static implicit operator LocalizedString(string key) => new() { key = key };

    public bool IsKeyNullOrEmpty => key == "";
    public bool Exists => LocalizationManager.HasKey(key);

    public string GetProperty() => GetBaseStrings() is { Length: > 0 } variants ? ParseProperty(variants[Rng.Int(0, variants.Length)]) : Missing;
    public string GetFirst() => GetBaseStrings() is [var first, ..] ? ParseProperty(first) : Missing;
    public string[] GetColonSeparatedStrings() => GetBaseStrings() is { Length: > 0 } variants ? Array.ConvertAll(variants, ParseProperty) : [Missing];

    /// <summary>The marks for tokens ("^") are for those who fill texts, not for readers.</summary>
    public string GetPropertyClean() => GetProperty().Replace("^", "");
    public string GetFirstClean() => GetFirst().Replace("^", "");

    /// <summary>The pairs are applied in their order, after the shared ones.</summary>
    public string GetModifiedProperty(params ReadOnlySpan<BaseReplacementPair> pairs)
    {
        string text = GetProperty();
        foreach (var pair in pairs) text = pair.ApplyTo(text);
        return text;
    }

    /// <summary>As written, no token filled in.</summary>
    public string[] GetBaseStrings() => LocalizationManager.TryGetValue(key, out var variants) ? variants : [];

    public override string ToString() => GetPropertyClean();

    string Missing => $"<color=red><{key}></color>";

    static string ParseProperty(string text)
    {
        if (!text.Contains('$')) return text;
        foreach (var pair in baseReplacementStack) text = pair.ApplyTo(text);
        return text;
    }

    static string DogName()
    {
        string name = GameState.IsSetup ? GameState.GetString("$DogName") : "";
        return name == "" ? "Missing_Dog_Name" : name;
    }
}
