namespace Game;

/// <summary>
/// A token in a text, such as "$Author", and what takes its place. Where the value marks letters with "^", they become
/// capitals if the token is written exactly like its key, and small letters if it is written in any other way.
/// </summary>
public abstract class BaseReplacementPair(string key)
{
    public const string AUTHOR = "$Author", TITLE = "$Title", GENRE = "$Genre", WEATHER = "$Weather";

    public string Key => key;

    /// <summary>Asked only when the token occurs, and then once.</summary>
    protected abstract string GetValue();

    public string ApplyTo(string text)
    {
        int place = text.IndexOf(key, StringComparison.OrdinalIgnoreCase);
        if (place < 0) return text;
        string value = GetValue();
        while (place >= 0)
        {
            string fitting = value.AdjustCapitalization(uppercase: text.AsSpan(place).StartsWith(key));
            text = string.Concat(text.AsSpan(0, place), fitting, text.AsSpan(place + key.Length));
            place = text.IndexOf(key, place + fitting.Length, StringComparison.OrdinalIgnoreCase);
        }
        return text;
    }
}

public sealed class StaticReplacementPair(string key, string value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value;
}

public sealed class DynamicReplacementPair(string key, Func<string> value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value();
}

public static class ReplacementPairExtensions
{
    /// <summary>One after the other: a pair sees the text as the earlier ones have left it.</summary>
    public static string ApplyTo(this ReadOnlySpan<BaseReplacementPair> pairs, string text)
    {
        foreach (var pair in pairs) text = pair.ApplyTo(text);
        return text;
    }
}
