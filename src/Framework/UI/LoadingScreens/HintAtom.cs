using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>An asset with gameplay hints for the loading screen, picked by weight while its condition holds.</summary>
public sealed class HintAtom : Asset, IContentAtom, IWeightedAtom
{
    static HintAtom? previous;

    public float weight = 1;
    [RequiredInContent] public LocalizedText[] hintTexts = [];
    public Conditional condition = new();

    public bool IsAvailable => hintTexts.Length > 0 && condition.Evaluate();

    /// <summary>
    /// Picks one of the available loading screen hints at random, by weight, but not the same twice in a row unless it is
    /// the only one.
    /// </summary>
    public static bool TryGetNextHint([NotNullWhen(true)] out HintAtom? hint)
    {
        bool hasHint = CMSManager.TryGetRandomAtomFromWeight(
            out hint, static candidate => candidate.IsAvailable && candidate != previous)
            || CMSManager.TryGetRandomAtomFromWeight(out hint);
        previous = hint;
        return hasHint;
    }

    public int GetWeight() => (int)MathF.Round(weight);

    /// <summary>Returns one of this hint's texts at random.</summary>
    public LocalizedText GetText() => Cards.RandomEntry(hintTexts)!;
}
