namespace Game;

/// <summary>An immutable text key together with the replacement pairs that fill its tokens.</summary>
public sealed class LocalizedSentence(LocalizedString source, params BaseReplacementPair[] replacementPairs)
    : LocalizedText
{
    public override string Name => source.key;

    /// <summary>Returns a random variant of the text in the current language, with all tokens filled in.</summary>
    public string Get() => source.GetModifiedProperty(replacementPairs);

    public override string GetVariant(int index) => replacementPairs.ApplyTo(source.GetVariant(index));

    public override LocalizedSentence With(params ReadOnlySpan<BaseReplacementPair> pairs) =>
        new(source, [.. replacementPairs, .. pairs]);

    public override string ToString() => LocalizedString.RemoveTags(Get());
}
