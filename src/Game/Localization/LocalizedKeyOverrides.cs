using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Other texts in the place of some while a condition holds: a greeting on a feast day. A text may be replaced in several steps.</summary>
public sealed class LocalizedKeyOverrides : Asset, ISetupableAtom
{
    static readonly Dictionary<string, string> replacements = [];

    public Conditional condition = new();
    public Dictionary<string, string> overrides = [];       // from the usual key to the other
    public bool fireLocaUpdateOnChange;                     // what is on the screen changes at once

    public void Setup() => condition.Setup(OnValueChanged);

    internal static bool TryGetOverrideKey(string key, [NotNullWhen(true)] out string? other) => replacements.TryGetValue(key, out other);

    void OnValueChanged(bool isInForce)
    {
        foreach (var (key, other) in overrides)
        {
            if (isInForce) Replace(key, other);
            else if (replacements.GetValueOrDefault(key) == other) replacements.Remove(key);    // another's replacement stays
        }
        if (fireLocaUpdateOnChange) LocalizationManager.NotifyTextsChanged();
    }

    void Replace(string key, string other)
    {
        for (string? next = other; next is not null; next = replacements.GetValueOrDefault(next))
        {
            if (next != key) continue;
            Log.Warning($"{this}: '{key}' would in the end replace itself by '{other}'");
            return;
        }
        replacements[key] = other;
    }
}
