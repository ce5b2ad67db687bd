using System.Numerics;
using Engine;

namespace Game;

/// <summary>A way to bring the values of one painterly object to its renderers. What it does not know how to do, it passes over.</summary>
public interface IPainterlyApplier
{
    void SetColor(string name, Colour colour) { }
    void SetVector4(string name, Vector4 vector) { }
    void SetTexture(string name, Texture? texture) { }
    void SetFloat(string name, float value) { }

    /// <summary>Takes the renderers over.</summary>
    void Setup(BasePainterlyObject owner) { }

    /// <summary>All values have been set.</summary>
    void Apply(BasePainterlyObject owner) { }

    /// <summary>Leaves the renderers as they were.</summary>
    void Dispose(BasePainterlyObject owner) { }
}

public sealed class EmptyApplier : IPainterlyApplier;

/// <summary>Writes what it is told into lists of values that shaders read.</summary>
public abstract class ShaderValuesApplier : IPainterlyApplier
{
    protected List<ShaderValues> Targets { get; } = [];

    public void SetColor(string name, Colour colour) => SetVector4(name, colour.AsVector);
    public void SetFloat(string name, float value) => SetVector4(name, new(value, 0, 0, 0));

    public void SetVector4(string name, Vector4 vector)
    {
        foreach (var values in Targets) values.Set(name, vector);
    }

    public void SetTexture(string name, Texture? texture)
    {
        foreach (var values in Targets) values.Set(name, texture);
    }

    public abstract void Setup(BasePainterlyObject owner);
    public abstract void Dispose(BasePainterlyObject owner);
}

/// <summary>The renderers get values of their own, and their materials stay as they are. A value stays until the object is switched off.</summary>
public sealed class PropertyBlock : ShaderValuesApplier
{
    readonly ShaderValues block = [];

    public override void Setup(BasePainterlyObject owner)
    {
        Targets.Add(block);
        foreach (var renderer in owner.GetRenderers()) renderer.Values = block;
    }

    public override void Dispose(BasePainterlyObject owner)
    {
        Targets.Clear();
        block.Clear();
        foreach (var renderer in owner.GetRenderers()) renderer.Values = null;
    }
}

/// <summary>The renderers get copies of their materials. Those that are given back are kept for whoever comes next.</summary>
public sealed class MaterialApplier : ShaderValuesApplier
{
    const int MostKept = 500;                   // of one material

    static readonly Dictionary<Material, Stack<Material>> materialDictionary = [];
    static readonly HashSet<Material> _instantiatedMaterials = [];

    readonly Dictionary<Material, Material> copies = [];        // by what they are copies of

    public override void Setup(BasePainterlyObject owner)
    {
        foreach (var renderer in owner.GetRenderers()) renderer.Values = null;
        Exchange(owner, source => GetOrCreateMaterialDuplicate(source, owner));
    }

    public override void Dispose(BasePainterlyObject owner)
    {
        Exchange(owner, copy => copies.FirstOrDefault(pair => pair.Value == copy).Key ?? copy);
        foreach (var (source, copy) in copies)
        {
            _instantiatedMaterials.Remove(copy);
            if (materialDictionary[source].Count < MostKept) materialDictionary[source].Push(copy);
        }
        copies.Clear();
        Targets.Clear();
    }

    static void Exchange(BasePainterlyObject owner, Func<Material, Material> replace)
    {
        foreach (var renderer in owner.GetRenderers())
            for (int i = 0; i < renderer.Materials.Count; i++)
                if (renderer.Materials[i] is { } material) renderer.Materials[i] = replace(material);
    }

    Material GetOrCreateMaterialDuplicate(Material source, BasePainterlyObject owner)
    {
        if (copies.TryGetValue(source, out var copy)) return copy;
        if (_instantiatedMaterials.Contains(source))
        {
            Log.Warning($"A material of {owner.Object.Name} has already been instantiated. This would lead to a memory leak, therefore we are not creating a new material.");
            copy = source;
        }
        else _instantiatedMaterials.Add(copies[source] = copy = Take(source));
        Targets.Add(copy.Values);
        return copy;
    }

    static Material Take(Material source)
    {
        if (!materialDictionary.TryGetValue(source, out var spare)) materialDictionary[source] = spare = [];
        if (!spare.TryPop(out var copy)) return source.Copy();
        copy.Values.Clear();
        copy.Values.CopyFrom(source.Values);
        return copy;
    }
}
