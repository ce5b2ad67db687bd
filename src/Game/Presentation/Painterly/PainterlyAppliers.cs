using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A strategy for writing the shader values of one painterly object to that object's renderers. An implementation
/// ignores the kinds of value that it does not support.
/// </summary>
public interface IPainterlyApplier
{
    void SetColor(string name, Colour colour) { }
    void SetVector4(string name, Vector4 vector) { }
    void SetTexture(string name, Texture? texture) { }
    void SetFloat(string name, float value) { }

    /// <summary>Prepares a painterly object's renderers to receive per-object shader values.</summary>
    void Setup(BasePainterlyObject owner) { }

    /// <summary>Commits a painterly object's shader values, after all of them have been set.</summary>
    void Apply(BasePainterlyObject owner) { }

    /// <summary>Removes the per-object shader values from a painterly object's renderers.</summary>
    void Dispose(BasePainterlyObject owner) { }
}

/// <summary>An applier that discards all shader values of a painterly object.</summary>
public sealed class EmptyApplier : IPainterlyApplier;

/// <summary>Base class of appliers that write a painterly object's values into sets of uniforms.</summary>
public abstract class ShaderValuesApplier : IPainterlyApplier
{
    /// <summary>The sets of shader uniforms that receive every value that the applier is given.</summary>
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
/// An applier that gives an object's renderers a property block of uniform overrides, and leaves their materials
/// untouched. A written value stays until the painterly object is disabled.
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
