using Engine;

namespace Framework;

/// <summary>
/// A token in a text, such as "$Author", and the value that replaces it. Letters that the value marks with "^" become
/// upper case where the token is spelled exactly like the key, and lower case where it is in any other casing.
/// </summary>
public abstract class BaseReplacementPair(string key)
{
    public const string AUTHOR = "$Author", TITLE = "$Title", GENRE = "$Genre", WEATHER = "$Weather";

    /// <summary>The placeholder that this substitution replaces in a text, such as "$Author".</summary>
    public virtual string Key => key;

    /// <summary>
    /// Returns a text in which this placeholder, matched ignoring case, is replaced by its value everywhere. An empty
    /// placeholder replaces nothing.
    /// </summary>
    public string ApplyTo(string text)
    {
        string token = Key;
        if (token == "") return text;

        int index = text.IndexOf(token, StringComparison.OrdinalIgnoreCase);
        if (index < 0) return text;

        string value = GetValue();
        while (index >= 0)
        {
            string replacement = value.AdjustCapitalization(uppercase: text.AsSpan(index).StartsWith(token));
            text = string.Concat(text.AsSpan(0, index), replacement, text.AsSpan(index + token.Length));
            index = text.IndexOf(token, index + replacement.Length, StringComparison.OrdinalIgnoreCase);
        }

        return text;
    }

    /// <summary>
    /// Returns the string that replaces the placeholder. Called once for each text that contains the placeholder, and
    /// for no other.
    /// </summary>
    protected abstract string GetValue();
}

/// <summary>A substitution that replaces a placeholder in a text with a fixed string, whatever the language.</summary>
public sealed class StaticReplacementPair(string key, string value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value;
}

/// <summary>
/// A substitution that replaces a placeholder in a text with a function's result, computed at each use.
/// </summary>
public sealed class DynamicReplacementPair(string key, Func<string> value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value();
}

/// <summary>
/// A substitution that content writes: it replaces a placeholder with the text of a key, in a random wording each time.
/// </summary>
public sealed class LocalizedReplacementPair() : BaseReplacementPair("")
{
    public required LocalizedString value;

    /// <summary>The placeholder, which by default is "$" and the key of its text.</summary>
    public string? _key;

    public override string Key => string.IsNullOrEmpty(_key) ? $"${value.key}" : _key;

    protected override string GetValue() => value.GetProperty();
}

/// <summary>
/// A substitution that replaces a placeholder with a <see cref="Text"/>, resolved at each use. It picks one of that
/// text's alternative wordings once, so the wording stays when a label is refreshed.
/// </summary>
sealed class TextReplacementPair(string key, Text value) : BaseReplacementPair(key)
{
    readonly int variant = Rng.Wording();

    // A localized value keeps its capitalization marks, so that the token's casing can decide.
    protected override string GetValue() =>
        value is LocalizedText localized ? localized.GetVariant(variant) : value.Resolve(variant);
}

/// <summary>An extension method that applies a list of placeholder substitutions to a text.</summary>
public static class ReplacementPairExtensions
{
    /// <summary>Applies placeholder substitutions to a text in order, each to the result of the one before.</summary>
    public static string ApplyTo(this ReadOnlySpan<BaseReplacementPair> pairs, string text)
    {
        foreach (var pair in pairs) text = pair.ApplyTo(text);
        return text;
    }
}
