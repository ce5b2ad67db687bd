using System.Numerics;
using Engine;

namespace Game;

/// <summary>What an object tells shaders about itself alone, once it is active.</summary>
/// <param name="valueID">What shaders call it.</param>
public abstract class BasePainterlyAttribute(string valueID)
{
    /// <summary>Whenever something is set, if only to the same again.</summary>
    public event Action? onValueChanged;

    public bool active { get; set => SetAndNotify(out field, value); }

    public void Apply(IPainterlyApplier applier)
    {
        if (active) ApplyAs(valueID, applier);
    }

    /// <summary>Active or not.</summary>
    public abstract void ApplyAs(string name, IPainterlyApplier applier);

    protected void SetAndNotify<T>(out T kept, T value)
    {
        kept = value;
        onValueChanged?.Invoke();
    }
}

public sealed class PainterlyColorAttribute(string valueID, Colour start) : BasePainterlyAttribute(valueID)
{
    public Colour color { get; set => SetAndNotify(out field, value); } = start;

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetColor(name, color);
}

public sealed class PainterlyFloatAttribute(string valueID, float start) : BasePainterlyAttribute(valueID)
{
    public float value { get; set => SetAndNotify(out field, value); } = start;

    /// <summary>So that neighbours are not quite alike.</summary>
    public void RandomizeValue() => value += Rng.Float(-0.1f, 0.1f);

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetFloat(name, value);
}

public sealed class PainterlyTextureAttribute(string valueID) : BasePainterlyAttribute(valueID)
{
    public Texture? texture { get; set => SetAndNotify(out field, value); }

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetTexture(name, texture);
}

public sealed class PainterlyVectorAttribute(string valueID) : BasePainterlyAttribute(valueID)
{
    public Vector4 Vector4 { get; set => SetAndNotify(out field, value); }

    public override void ApplyAs(string name, IPainterlyApplier applier) => applier.SetVector4(name, Vector4);
}
