using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A strategy for passing one object's shader uniform overrides to that object's renderers. An implementation ignores
/// the value types that it does not support.
/// </summary>
public interface IPainterlyApplier
{
    void SetColor(string name, Colour colour) { }
    void SetVector4(string name, Vector4 vector) { }
    void SetTexture(string name, Texture? texture) { }
    void SetFloat(string name, float value) { }

    /// <summary>Prepares an object's renderers to receive per-object overrides of shader uniforms.</summary>
    void Setup(BasePainterlyObject owner) { }

    /// <summary>
    /// Commits an object's shader uniform overrides to its renderers, after all of them have been set.
    /// </summary>
    void Apply(BasePainterlyObject owner) { }

    /// <summary>Removes the per-object overrides of shader uniforms from an object's renderers.</summary>
    void Dispose(BasePainterlyObject owner) { }
}

/// <summary>A do-nothing strategy for applying an object's shader uniform overrides: it discards them all.</summary>
public sealed class EmptyApplier : IPainterlyApplier;

/// <summary>
/// Base class of the strategies that apply an object's shader overrides by writing them into sets of uniforms.
/// </summary>
public abstract class ShaderValuesApplier : IPainterlyApplier
{
    /// <summary>The sets of shader uniforms into which each of the object's overrides is written.</summary>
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

/// <summary>
/// A way to apply per-object shader overrides that gives the object's renderers a property block and leaves their
/// materials untouched. A written value stays until the overriding component is disabled.
/// </summary>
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
