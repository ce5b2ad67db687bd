using Engine;

namespace Game;

/// <summary>Tints the <see cref="PainterlyObject"/> beside it by how dark it is.</summary>
public sealed class SetColorBasedOnNightFactor : Component
{
    public required Gradient _gradient;

    protected override void OnEnabled()
    {
        ShaderManager.onNightFactorChanged += Apply;
        Apply();
    }

    protected override void OnDisabled() => ShaderManager.onNightFactorChanged -= Apply;

    void Apply() => Object.Get<PainterlyObject>()?.baseColor.color = _gradient.Evaluate(ShaderManager.nightFactor);
}
