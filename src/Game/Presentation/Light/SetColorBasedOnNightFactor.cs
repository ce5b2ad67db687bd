using Engine;

namespace Game;

/// <summary>Sets the base colour of the <see cref="PainterlyObject"/> on its object by how dark the night is.</summary>
public sealed class SetColorBasedOnNightFactor : Component
{
    /// <summary>
    /// The gradient that gives the object's base colour by how dark it is, from 0 by day to 1 at night.
    /// </summary>
    public required Gradient _gradient;

    protected override void OnEnabled()
    {
        ShaderManager.onNightFactorChanged += Apply;
        Apply();
    }

    protected override void OnDisabled() => ShaderManager.onNightFactorChanged -= Apply;

    void Apply() => Object.Get<PainterlyObject>()?.baseColor.color = _gradient.Evaluate(ShaderManager.nightFactor);
}
