using Engine;

namespace Game;

/// <summary>Sets the base colour of a <see cref="PainterlyObject"/> by how dark the night is.</summary>
public sealed class SetColorBasedOnNightFactor : Component, IContentComponent
{
    /// <summary>
    /// The gradient that gives the object's base colour by how dark it is, from 0 by day to 1 at night.
    /// </summary>
    public required Gradient _gradient;

    /// <summary>The component that receives the colour.</summary>
    public required PainterlyObject _painterlyObject;

    protected override void OnEnabled()
    {
        ShaderManager.onNightFactorChanged += Apply;
        Apply();
    }

    protected override void OnDisabled() => ShaderManager.onNightFactorChanged -= Apply;

    void Apply() => _painterlyObject.baseColor.color = _gradient.Evaluate(ShaderManager.nightFactor);
}
