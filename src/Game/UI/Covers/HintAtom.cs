using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Something worth knowing, for the time while the game is busy.</summary>
public sealed class HintAtom : Asset, IContentAtom, IWeightedAtom
{
    public float weight = 1;
    public LocalizedString[] hintTexts = [];
    public Conditional condition = new();

    public bool IsAvailable => hintTexts.Length > 0 && condition.Evaluate();

    public int GetWeight() => (int)MathF.Round(weight);

    /// <summary>For labels: they speak the language of the moment.</summary>
    public LocalizedString GetText() => Cards.RandomEntry(hintTexts)!;

    public static bool TryGetNextHint([NotNullWhen(true)] out HintAtom? hint) => CMSManager.TryGetRandomAtomFromWeight(out hint);
}
