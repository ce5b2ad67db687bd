using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// One per-object override of a shader uniform, which is written only while it is active. A value in content activates
/// it.
/// </summary>
/// <param name="valueID">The name of the uniform in the shaders.</param>
public abstract class BasePainterlyAttribute(string valueID)
{
    /// <summary>Raised whenever a shader attribute's value or active flag is set, even if unchanged.</summary>
    public event Action? onValueChanged;

    /// <summary>Whether this per-object override of a shader uniform is in effect.</summary>
    public bool active { get; set => SetAndNotify(out field, value); }

    /// <summary>Writes this per-object override to its own shader uniform, if the override is active.</summary>
    public void Apply(IPainterlyApplier applier)
    {
        if (active) ApplyAs(valueID, applier);
    }

    /// <summary>
    /// Writes this per-object override's value to the named shader uniform, even if the override is inactive.
    /// </summary>
    public abstract void ApplyAs(string name, IPainterlyApplier applier);

    protected void SetAndNotify<T>(out T storage, T value)
    {
        storage = value;
        onValueChanged?.Invoke();
    }
}

/// <summary>A per-object override of a colour uniform.</summary>
public sealed class PainterlyColorAttribute(string valueID, Colour initial)
    : BasePainterlyAttribute(valueID), IContentValue<Colour>
{
    public Colour color { get; set => SetAndNotify(out field, value); } = initial;

    void IContentValue<Colour>.Set(Colour written)
    {
        color = written;
        active = true;
    }

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetColor(name, color);
}

/// <summary>A per-object override of a float uniform.</summary>
public sealed class PainterlyFloatAttribute(string valueID, float initial)
    : BasePainterlyAttribute(valueID), IContentValue<float>
{
    public float value { get; set => SetAndNotify(out field, value); } = initial;

    void IContentValue<float>.Set(float written)
    {
        value = written;
        active = true;
    }

    /// <summary>
    /// Adds a random offset between -0.1 and 0.1 to this shader uniform's value, to vary similar objects.
    /// </summary>
    public void RandomizeValue() => value += Rng.PresentationSource.NextFloat(-0.1f, 0.1f);

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetFloat(name, value);
}

/// <summary>A per-object override of a texture uniform.</summary>
public sealed class PainterlyTextureAttribute(string valueID)
    : BasePainterlyAttribute(valueID), IContentValue<Texture>
{
    public Texture? texture { get; set => SetAndNotify(out field, value); }

    void IContentValue<Texture>.Set(Texture written)
    {
        texture = written;
        active = true;
    }

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetTexture(name, texture);
}

/// <summary>A per-object override of a four-component vector uniform.</summary>
public sealed class PainterlyVectorAttribute(string valueID)
    : BasePainterlyAttribute(valueID), IContentValue<(float X, float Y, float Z, float W)>
{
    public Vector4 Vector4 { get; set => SetAndNotify(out field, value); }

    void IContentValue<(float X, float Y, float Z, float W)>.Set((float X, float Y, float Z, float W) written)
    {
        Vector4 = new(written.X, written.Y, written.Z, written.W);
        active = true;
    }

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetVector4(name, Vector4);
}
