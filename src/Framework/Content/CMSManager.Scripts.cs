using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

// Lookups of the names that dialogue scripts give to commands. A missing asset must not stop a dialogue.
public static partial class CMSManager
{
    /// <summary>Finds the first asset of a class with a name, ignoring case.</summary>
    public static bool TryFindIgnoringCase<T>(string name, [NotNullWhen(true)] out T? found) where T : Asset
    {
        found = GetAtomsOfType<T>()
            .FirstOrDefault(asset => asset.name.Equals(name, StringComparison.OrdinalIgnoreCase));
        return found is not null;
    }

    /// <summary>Finds an asset by its exact name. If there is none, it logs a warning.</summary>
    /// <param name="kind">What the warning calls such an asset.</param>
    public static bool TryFindOrWarn<T>(string kind, string name, [NotNullWhen(true)] out T? found) where T : Asset
    {
        bool exists = TryGetFirstByPath(name, out found);
        if (!exists) Log.Warning($"Could not find {kind}: {name}");
        return exists;
    }
}
