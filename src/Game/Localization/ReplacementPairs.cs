namespace Game;

/// <summary>
/// A token in a text, such as "$Author", and what takes its place. Where the value marks letters with "^", they become
/// capitals if the token is written exactly like its key, and small letters if it is written in any other way.
/// </summary>
public abstract class BaseReplacementPair(string key)
{
    public const string AUTHOR = "$Author", TITLE = "$Title", GENRE = "$Genre", WEATHER = "$Weather";

    public string Key => key;

    /// <summary>Asked only when the token occurs.</summary>
    protected abstract string GetValue();

    public string ApplyTo(string text)
    {
        text = Replace(text, StringComparison.Ordinal, uppercase: true);
        return Replace(text, StringComparison.OrdinalIgnoreCase, uppercase: false);
    }

    string Replace(string text, StringComparison comparison, bool uppercase) =>
        text.Contains(key, comparison) ? text.Replace(key, GetValue().AdjustCapitalization(uppercase), comparison) : text;
}

public sealed class StaticReplacementPair(string key, string value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value;
}

public sealed class DynamicReplacementPair(string key, Func<string> value) : BaseReplacementPair(key)
{
    protected override string GetValue() => value();
}
