using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The commands and functions of dialogue scripts that act on the game, grouped by subject. What names an asset is its
/// name in content. A name that content does not have logs a warning, and the dialogue goes on.
/// </summary>
public static partial class DialogueCommands
{
    /// <summary>Finds the first asset of a class with a name, ignoring case.</summary>
    static bool TryFindIgnoringCase<T>(string name, [NotNullWhen(true)] out T? found) where T : Asset
    {
        found = CMSManager.GetAtomsOfType<T>()
            .FirstOrDefault(asset => asset.name.Equals(name, StringComparison.OrdinalIgnoreCase));
        return found is not null;
    }

    /// <summary>Finds an asset by its exact name. If there is none, it logs a warning.</summary>
    /// <param name="kind">What the warning calls such an asset.</param>
    static bool TryFindOrWarn<T>(string kind, string name, [NotNullWhen(true)] out T? found) where T : Asset
    {
        bool exists = CMSManager.TryGetFirstByPath(name, out found);
        if (!exists) Log.Warning($"Could not find {kind}: {name}");
        return exists;
    }
}
