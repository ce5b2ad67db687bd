using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>
/// An asset that redirects text keys to other keys while a condition holds, such as a greeting on a feast day.
/// Redirections can chain; one that would close a cycle is refused with a warning.
/// </summary>
public sealed class LocalizedKeyOverrides : Asset, ISetupableAtom
{
    static readonly Dictionary<string, string> replacements = [];       // the active overrides of all assets

    public Conditional condition = new();

    /// <summary>The texts to show, by those that they replace.</summary>
    public Dictionary<LocalizedString, LocalizedString> overrides = [];

    public bool fireLocaUpdateOnChange;                     // refresh the texts on screen when the condition changes

    public void Setup() => condition.Setup(OnValueChanged);

    /// <summary>Looks up the text key to which a key is currently redirected.</summary>
    internal static bool TryGetOverrideKey(string key, [NotNullWhen(true)] out string? newKey) =>
        replacements.TryGetValue(key, out newKey);

    void OnValueChanged(bool isActive)
    {
        foreach (var (original, replacement) in overrides)
        {
            if (original.IsKeyNullOrEmpty || replacement.IsKeyNullOrEmpty) continue;        // an unset key stays unset

            if (isActive) AddOverride(original.key, replacement.key);
            else RemoveOverride(original.key, replacement.key);
        }

        if (fireLocaUpdateOnChange) LocalizationManager.NotifyTextsChanged();
    }

    void AddOverride(string key, string newKey)
    {
        for (string? next = newKey; next is not null; next = replacements.GetValueOrDefault(next))
        {
            if (next != key) continue;
            Log.Warning($"{this}: overriding '{key}' with '{newKey}' would form a cycle");
            return;
        }

        replacements[key] = newKey;
    }

    /// <summary>
    /// Ends the redirection of a localization key, unless another asset has redirected the key elsewhere since.
    /// </summary>
    static void RemoveOverride(string key, string newKey)
    {
        if (replacements.GetValueOrDefault(key) == newKey) replacements.Remove(key);
    }
}
