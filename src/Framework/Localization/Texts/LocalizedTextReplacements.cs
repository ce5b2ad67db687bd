namespace Framework;

/// <summary>
/// A text whose tokens content fills in, followed by further texts, each as long as its condition holds. They share the
/// tokens.
/// </summary>
public sealed class LocalizedTextReplacements : LocalizedText
{
    public required LocalizedText text;
    public LocalizedReplacementPair[] replacementPairs = [];
    public ConditionalStringEntry[] additionalTexts = [];
    public bool insertNewLineAheadOfEveryAdditionalText = true;

    public override string Name => text.Name;
    public override int Entries => text.Entries;

    public override IEnumerable<Conditional> Conditions =>
        [.. text.Conditions, .. additionalTexts.Select(static entry => entry.condition)];

    public override string GetVariant(int index)
    {
        string separator = insertNewLineAheadOfEveryAdditionalText ? "<br>" : "";
        string all = text.GetVariant(index);
        foreach (var entry in additionalTexts)
        {
            if (entry.condition.Evaluate()) all += separator + entry.localizedString.GetVariant(index);
        }
        return replacementPairs.ApplyTo(all);
    }
}

/// <summary>A text that is shown while a condition holds.</summary>
public sealed class ConditionalStringEntry
{
    public Conditional condition = new();
    public required LocalizedString localizedString;
}
