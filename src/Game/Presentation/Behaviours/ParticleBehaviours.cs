using Engine;

namespace Game;

/// <summary>Keeps the particles of an emitter between two shades of a colour that follows the game.</summary>
public sealed class ParticleSystemEmissionsColorSetter(ParticleEmitter particleSystem) : Component
{
    public HSLOffset minColorOffset = new(), maxColorOffset = new();
    public required DynamicColor dynamicColor;

    SetupUpdatable<Colour>? setupColor;

    public void SetStartColor(Colour colour) =>
        particleSystem.Colours = (minColorOffset.Adjust(colour), maxColorOffset.Adjust(colour));

    protected override void OnEnabled() => setupColor = dynamicColor.Setup(SetStartColor);

    protected override void OnDisabled()
    {
        setupColor?.Dispose();
        setupColor = null;
    }
}

/// <summary>Sets how many particles an emitter spawns a second, by a curve.</summary>
public sealed class SetParticleEffectProperty(ParticleEmitter _particleSystem) : Component
{
    public Curve _emissionsCurve = new([0, 0], [1, 1]);

    public void UpdateEmissions(float value) => _particleSystem.Rate = _emissionsCurve.Evaluate(value);
}
