using Engine;

namespace Framework;

/// <summary>An immutable localized text together with the values that fill its placeholders.</summary>
public sealed class LocalizedSentence(LocalizedText source, params BaseReplacementPair[] replacementPairs)
    : LocalizedText
{
    public override string Name => source.Name;
    public override IEnumerable<Conditional> Conditions => source.Conditions;
    public override int Entries => source.Entries;

    /// <summary>
    /// Returns one of the localized text's alternative wordings at random, with all placeholders filled in.
    /// </summary>
    public string Get() => GetVariant(Rng.Wording());

    public override string GetVariant(int index) => replacementPairs.ApplyTo(source.GetVariant(index));

    public override LocalizedSentence With(params ReadOnlySpan<BaseReplacementPair> pairs) =>
        new(source, [.. replacementPairs, .. pairs]);

    public override string ToString() => LocalizedString.RemoveTags(Get());
}
