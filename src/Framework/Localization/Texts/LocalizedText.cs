using Engine;

namespace Framework;

/// <summary>
/// Base class of the texts that are looked up by key in the current language. Token values are added fluently and
/// resolved each time the text is: <c>Text.Key("Menu_Delete_Description").With("$Date", save.currentDate)</c>.
/// </summary>
public abstract class LocalizedText : Text
{
    /// <summary>The conditions that can change the text, apart from the language.</summary>
    public virtual IEnumerable<Conditional> Conditions => [];

    /// <summary>The number of alternative wordings that the text has in the current language, at least 1.</summary>
    public abstract int Entries { get; }

    public static implicit operator LocalizedText(string key) => Text.Key(key);

    /// <summary>
    /// Returns a random wording of the localized text, with global placeholders such as "$DogName" filled in.
    /// </summary>
    public string GetProperty() => GetVariant(Rng.Wording());

    /// <summary>
    /// Returns one of the localized text's alternative wordings at random, with the global placeholders and then the
    /// given ones filled in.
    /// </summary>
    public string GetModifiedProperty(params ReadOnlySpan<BaseReplacementPair> pairs) => pairs.ApplyTo(GetProperty());

    /// <summary>
    /// Returns one of the localized text's alternative wordings, with its placeholders filled in and its capitalization
    /// marks ("^") kept. The index wraps around. A missing key gives the key in red.
    /// </summary>
    public abstract string GetVariant(int index);

    /// <summary>
    /// Returns a copy of the localized text that also fills in the given placeholders, in order, after its own.
    /// </summary>
    public virtual LocalizedSentence With(params ReadOnlySpan<BaseReplacementPair> pairs) => new(this, [.. pairs]);

    /// <summary>Returns a copy of the localized text in which a placeholder stands for another text.</summary>
    public LocalizedSentence With(string token, Text value) => With(new TextReplacementPair(token, value));

    /// <summary>
    /// Returns a copy of the localized text in which a placeholder stands for a number, written as the current language
    /// does.
    /// </summary>
    public LocalizedSentence With(string token, int value) => With(token, Text.Number(value));

    /// <summary>
    /// Returns a copy of the localized text in which a placeholder stands for a game date, written out in the current
    /// language.
    /// </summary>
    public LocalizedSentence With(string token, Date value) => With(token, Text.Date(value));

    /// <summary>
    /// Returns a copy of the localized text in which a placeholder stands for the rich text that a function returns.
    /// </summary>
    public LocalizedSentence With(string token, Func<string> value) => With(new DynamicReplacementPair(token, value));

    /// <summary>
    /// Returns the localized string that a UI label shows, without capitalization marks ("^"). It is empty until a
    /// language is loaded.
    /// </summary>
    public sealed override string Resolve(int variant) =>
        LocalizationManager.IsSetup ? LocalizedString.RemoveTags(GetVariant(variant)) : "";
}
