using Engine;
using Framework;

namespace Game;

/// <summary>
/// A dialogue view that prints an article of the newspaper. The speaker of a line says where the line belongs: to the
/// headline, the line below it, the text, or the author's name.
/// </summary>
public sealed class NewspaperArticleDialogView : DialogueView
{
    /// <summary>The speakers of an article's lines, which are the parts of the page.</summary>
    public static readonly string[] Speakers = ["H1", "H2", "Body", "Author"];

    const string LineBreak = "<br>";

    readonly Dictionary<string, string> texts = [];

    /// <summary>The labels for the parts of the article, as far as the page has room for them.</summary>
    public Label? h1, h2, body, author;

    public override void DialogueStarted() => texts.Clear();

    public override void RunLine(LocalizedLine line, Action finished)
    {
        string text = Get(line.CharacterName) + line.Text;
        bool needsBlank = line.CharacterName == "Body" && !text.EndsWith(LineBreak, StringComparison.Ordinal);
        texts[line.CharacterName] = needsBlank ? text + " " : text;
        finished();
    }

    public override void DialogueComplete()
    {
        h1?.Text = Text.Plain(Get("H1"));
        h2?.Text = Text.Plain(Get("H2"));
        author?.Text = Text.Plain(Get("Author"));
        body?.Text = Text.Plain("NP_H2_Body_Format".Localize(
            new StaticReplacementPair("$H2", Get("H2")),
            new StaticReplacementPair("$Body", Get("Body"))));
    }

    string Get(string speaker) => texts.GetValueOrDefault(speaker, "");
}
