using Engine;

namespace Game;

/// <summary>
/// A dialogue view that collects everything that each speaker says, and writes it into that speaker's label at the end.
/// </summary>
public sealed class GenericAdditiveDialogView : DialogueView
{
    readonly Dictionary<string, string> texts = [];

    /// <summary>The labels by the name of the speaker whose lines they show.</summary>
    public Dictionary<string, Label> textTargets = [];

    /// <summary>Whether the parent of a label is hidden while its speaker has said nothing.</summary>
    public bool turnTextParentsOfIfTextIsEmpty;

    public override void DialogueStarted() => texts.Clear();

    public override void RunLine(LocalizedLine line, Action finished)
    {
        texts[line.CharacterName] = texts.GetValueOrDefault(line.CharacterName, "") + line.Text;
        finished();
    }

    public override void DialogueComplete()
    {
        foreach (var (speaker, label) in textTargets)
        {
            string text = texts.GetValueOrDefault(speaker, "");
            if (turnTextParentsOfIfTextIsEmpty) label.Parent?.Active = text != "";
            label.Text = Text.Plain(text);
        }

        foreach (var pair in texts)
        {
            if (!textTargets.ContainsKey(pair.Key)) Log.Warning($"No text target found for: {pair}");
        }
    }
}
