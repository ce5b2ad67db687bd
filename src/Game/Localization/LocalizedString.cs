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
    public int Entries => Math.Max(1, GetBaseStrings().Length);

    public string GetProperty() => GetVariant(Rng.Int(0, int.MaxValue));
    public string GetFirst() => GetVariant(0);

    /// <summary>Behind the last one the first comes again.</summary>
    public string GetVariant(int index) => GetBaseStrings() is { Length: > 0 } variants ? ParseProperty(variants[index % variants.Length]) : Missing;
    public string[] GetColonSeparatedStrings() => GetBaseStrings() is { Length: > 0 } variants ? Array.ConvertAll(variants, ParseProperty) : [Missing];

    /// <summary>The marks for tokens ("^") are for those who fill texts, not for readers.</summary>
    public static string RemoveTags(string text) => text.Replace("^", "");
    public string GetPropertyClean() => RemoveTags(GetProperty());
    public string GetFirstClean() => RemoveTags(GetFirst());

    /// <summary>The pairs are applied in their order, after the shared ones.</summary>
    public string GetModifiedProperty(params ReadOnlySpan<BaseReplacementPair> pairs) => pairs.ApplyTo(GetProperty());

    /// <summary>As written, no token filled in.</summary>
    public string[] GetBaseStrings() => LocalizationManager.TryGetValue(key, out var variants) ? variants : [];

    public override string ToString() => GetPropertyClean();

    string Missing => $"<color=red><{key}></color>";

    static string ParseProperty(string text) => text.Contains('$') ? baseReplacementStack.ApplyTo(text) : text;

    static string DogName()
    {
        string name = GameState.IsSetup ? GameState.GetString("$DogName") : "";
        return name == "" ? "Missing_Dog_Name" : name;
    }
}
