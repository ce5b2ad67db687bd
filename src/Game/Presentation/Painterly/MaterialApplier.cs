using Engine;

namespace Game;

/// <summary>
/// An applier that gives an object's renderers copies of their materials and writes shader values into the copies.
/// Released copies are pooled for reuse.
/// </summary>
public sealed class MaterialApplier : ShaderValuesApplier
{
    const int MaxPoolSize = 500;                // for each source material

    static readonly Dictionary<Material, Stack<Material>> materialDictionary = [];  // the pools, by source material
    static readonly HashSet<Material> _instantiatedMaterials = [];                  // all copies that are in use

    readonly Dictionary<Material, Material> copiesBySource = [];

    public override void Setup(BasePainterlyObject owner)
    {
        foreach (var renderer in owner.GetRenderers()) renderer.Values = null;
        ReplaceMaterials(owner, source => GetOrCreateMaterialDuplicate(source, owner));
    }

    public override void Dispose(BasePainterlyObject owner)
    {
        ReplaceMaterials(owner, copy => copiesBySource.FirstOrDefault(pair => pair.Value == copy).Key ?? copy);

        foreach (var (source, copy) in copiesBySource)
        {
            _instantiatedMaterials.Remove(copy);
            var pool = materialDictionary[source];
            if (pool.Count < MaxPoolSize) pool.Push(copy);
        }
        copiesBySource.Clear();
        Targets.Clear();
    }

    static void ReplaceMaterials(BasePainterlyObject owner, Func<Material, Material> replace)
    {
        foreach (var renderer in owner.GetRenderers())
        {
            for (int i = 0; i < renderer.Materials.Count; i++)
            {
                if (renderer.Materials[i] is { } material) renderer.Materials[i] = replace(material);
            }
        }
    }

    Material GetOrCreateMaterialDuplicate(Material source, BasePainterlyObject owner)
    {
        if (copiesBySource.TryGetValue(source, out var copy)) return copy;

        if (_instantiatedMaterials.Contains(source))
        {
            Log.Warning($"A material of {owner.Object.Name} has already been instantiated. "
                + "This would lead to a memory leak, therefore we are not creating a new material.");
            copy = source;
        }
        else
        {
            copy = RentCopy(source);
            copiesBySource[source] = copy;
            _instantiatedMaterials.Add(copy);
        }

        Targets.Add(copy.Values);
        return copy;
    }

    /// <summary>Returns a copy of a material: a pooled one with its values reset, or else a new one.</summary>
    static Material RentCopy(Material source)
    {
        materialDictionary.TryAdd(source, []);
        if (!materialDictionary[source].TryPop(out var copy)) return source.Copy();

        copy.Values.Clear();
        copy.Values.CopyFrom(source.Values);
        return copy;
    }
}
