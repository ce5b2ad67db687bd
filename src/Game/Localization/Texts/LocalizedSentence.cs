namespace Game;

/// <summary>An immutable localization key together with the values that fill its text's placeholders.</summary>
public sealed class LocalizedSentence(LocalizedString source, params BaseReplacementPair[] replacementPairs)
    : LocalizedText
{
    public override string Name => source.key;

    /// <summary>
    /// Returns one of the localized text's alternative wordings at random, with all placeholders filled in.
    /// </summary>
    public string Get() => source.GetModifiedProperty(replacementPairs);

    public override string GetVariant(int index) => replacementPairs.ApplyTo(source.GetVariant(index));

    public override LocalizedSentence With(params ReadOnlySpan<BaseReplacementPair> pairs) =>
        new(source, [.. replacementPairs, .. pairs]);

    public override string ToString() => LocalizedString.RemoveTags(Get());
}
