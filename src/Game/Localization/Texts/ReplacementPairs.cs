using Engine;

namespace Game;

/// <summary>
/// A token in a text, such as "$Author", and the value that replaces it. Letters that the value marks with "^" become
/// upper case where the token is spelled exactly like the key, and lower case where it is in any other casing.
/// </summary>
public abstract class BaseReplacementPair(string key)
{
    public const string AUTHOR = "$Author", TITLE = "$Title", GENRE = "$Genre", WEATHER = "$Weather";

    /// <summary>The token that this pair replaces, such as "$Author".</summary>
    public string Key => key;

    /// <summary>Returns a text with every occurrence of the token replaced, ignoring case.</summary>
    public string ApplyTo(string text)
    {
        int index = text.IndexOf(key, StringComparison.OrdinalIgnoreCase);
        if (index < 0) return text;

        string value = GetValue();
        while (index >= 0)
        {
            string replacement = value.AdjustCapitalization(uppercase: text.AsSpan(index).StartsWith(key));
            text = string.Concat(text.AsSpan(0, index), replacement, text.AsSpan(index + key.Length));
            index = text.IndexOf(key, index + replacement.Length, StringComparison.OrdinalIgnoreCase);
        }

        return text;
    }

    /// <summary>
    /// Returns the token's value. Called once for each text that contains the token, and for no other.
    /// </summary>
    protected abstract string GetValue();
}

/// <summary>A replacement pair whose value is a fixed string, which does not follow the language.</summary>
public sealed class StaticReplacementPair(string key, string value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value;
}

/// <summary>A replacement pair that calls a function for its value each time it replaces its token.</summary>
public sealed class DynamicReplacementPair(string key, Func<string> value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value();
}

/// <summary>
/// A replacement pair whose value is a <see cref="Text"/>, resolved at each use. The pair picks the value's variant
/// once, so the wording stays when a label is refreshed.
/// </summary>
sealed class TextReplacementPair(string key, Text value) : BaseReplacementPair(key)
{
    readonly int variant = Rng.Int(0, int.MaxValue);

    // A localized value keeps its capitalization marks, so that the token's casing can decide.
    protected override string GetValue() =>
        value is LocalizedText localized ? localized.GetVariant(variant) : value.Resolve(variant);
}

/// <summary>Applies a list of replacement pairs to a text.</summary>
public static class ReplacementPairExtensions
{
    /// <summary>Applies replacement pairs to a text in order, each to the result of the one before.</summary>
    public static string ApplyTo(this ReadOnlySpan<BaseReplacementPair> pairs, string text)
    {
        foreach (var pair in pairs) text = pair.ApplyTo(text);
        return text;
    }
}
