using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>
/// A node of the content database's index. Assets are indexed by their class, and below that by keys that each asset
/// supplies. Two keys match only if both their type and their value are equal.
/// </summary>
public sealed class CMSDataTree
{
    readonly Dictionary<object, CMSDataTree> layers = [];
    readonly List<Asset> atoms = [];

    /// <summary>
    /// The assets at this node of the content database's index, in load order, which decides ties and seeded picks.
    /// </summary>
    public IReadOnlyList<Asset> indices => atoms;

    /// <summary>Looks up the index node one level down. Returns false if no asset is indexed under the key.</summary>
    public bool TryGet(object key, [NotNullWhen(true)] out CMSDataTree? node) => layers.TryGetValue(key, out node);

    /// <summary>
    /// Adds an asset to every index node along a key path, creating missing nodes. A null key ends the path with a
    /// warning.
    /// </summary>
    public void Enqueue(Asset atom, params ReadOnlySpan<object?> path)
    {
        var node = this;
        foreach (object? key in path)
        {
            if (key is null)
            {
                Log.Warning($"{atom} cannot be indexed: one of its keys is missing.");
                return;
            }

            node = node.SetOrCreate(key, atom);
        }
    }

    /// <summary>
    /// Adds an asset to the index node one level down, unless it is there already, and returns that node. A missing
    /// node is created.
    /// </summary>
    public CMSDataTree SetOrCreate(object key, Asset atom)
    {
        if (!layers.TryGetValue(key, out var node))
        {
            node = new();
            layers.Add(key, node);
        }

        // An asset adds all of its paths in one go, so a duplicate can only be the last entry.
        if (node.atoms.Count == 0 || node.atoms[^1] != atom) node.atoms.Add(atom);
        return node;
    }
}
