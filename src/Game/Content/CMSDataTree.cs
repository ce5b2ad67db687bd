using Engine;

namespace Game;

/// <summary>Where content is filed: under its class, and below that under keys of its own choice. Keys match by kind and value.</summary>
public sealed class CMSDataTree
{
    readonly Dictionary<object, CMSDataTree> layers = [];
    readonly List<Asset> atoms = [];

    /// <summary>In the order of their files: it decides ties and seeded picks.</summary>
    public IReadOnlyList<Asset> Atoms => atoms;

    public CMSDataTree? Find(object key) => layers.GetValueOrDefault(key);

    /// <summary>The atom can then be found at every step of the path.</summary>
    public void Enqueue(Asset atom, params ReadOnlySpan<object?> path)
    {
        var node = this;
        foreach (object? key in path)
        {
            if (key is null)
            {
                Log.Warning($"{atom} lacks something by which it should be found.");
                return;
            }
            if (!node.layers.TryGetValue(key, out var next)) node.layers[key] = next = new();
            node = next;
            if (node.atoms.Count == 0 || node.atoms[^1] != atom) node.atoms.Add(atom);     // it files itself under all its paths at once
        }
    }
}
