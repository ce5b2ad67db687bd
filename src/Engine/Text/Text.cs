namespace Engine;

/// <summary>
/// The content of a <see cref="Label"/>: a source of rich text that is resolved again when the language, the input
/// device or a setting changes. No string converts to a text, so every call site says which kind it means:
/// <see cref="Plain"/>, <see cref="Verbatim"/>, <see cref="Computed"/>, or a kind that the game adds, such as a key.
/// </summary>
public abstract class Text
{
    /// <summary>The text that shows nothing.</summary>
    [field: OutlivesRestart("it never changes")]
    public static Text None { get; } = new PlainText("");

    /// <summary>
    /// Identifies a UI text in every language: its localization key or its fixed string, or "" if it has neither.
    /// Buttons and log messages are named after this.
    /// </summary>
    public abstract string Name { get; }

    /// <summary>
    /// Creates a text that is never translated, for the game's own names and symbols. Rich text tags, button tokens
    /// and hyphenation apply.
    /// </summary>
    public static Text Plain(string richText) => new PlainText(richText);

    /// <summary>
    /// Creates a UI text that is shown character for character, for player input and file paths. No rich text tag,
    /// placeholder or hyphenation applies, not even when it is inserted into another text.
    /// </summary>
    public static Text Verbatim(string characters) => new VerbatimText(characters);

    /// <summary>
    /// Creates a text whose rich text comes from a function. A label calls the function again when it is refreshed,
    /// not every frame.
    /// </summary>
    public static Text Computed(Func<string> getRichText) => new ComputedText(getRichText);

    /// <summary>
    /// Returns the rich text string that a label shows for this text, in the current language and settings.
    /// </summary>
    /// <param name="variant">Any number from 0 up; selects the wording of a text that has several.</param>
    public abstract string Resolve(int variant);

    sealed class PlainText(string richText) : Text
    {
        public override string Name => richText;

        public override string Resolve(int variant) => richText;
    }

    sealed class VerbatimText(string characters) : Text
    {
        readonly string escaped = RichText.Escape(characters);

        public override string Name => characters;

        public override string Resolve(int variant) => escaped;
    }

    sealed class ComputedText(Func<string> getRichText) : Text
    {
        public override string Name => "";

        public override string Resolve(int variant) => getRichText();
    }
}
