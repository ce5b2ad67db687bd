using Engine;
using Framework;

namespace Game;

/// <summary>
/// Keeps the particles of an emitter between two shades of a colour that follows the game. Until that colour changes
/// for the first time, they keep their own.
/// </summary>
public sealed class ParticleSystemEmissionsColorSetter : Component, IContentComponent
{
    public required ParticleEmitter particleSystem;
    public HSLOffset minColorOffset = new(), maxColorOffset = new();
    public required DynamicColor dynamicColor;

    SetupUpdatable<Colour>? setupColor;

    public void SetStartColor(Colour colour) =>
        particleSystem.Colours = (minColorOffset.Adjust(colour), maxColorOffset.Adjust(colour));

    protected override void OnEnabled() => setupColor = dynamicColor.Setup(OnColorsChanged);

    protected override void OnDisabled()
    {
        setupColor?.Dispose();
        setupColor = null;
    }

    // The first call comes from within the setup, before there is a holder.
    void OnColorsChanged(Colour colour)
    {
        if (setupColor is not null) SetStartColor(colour);
    }
}

/// <summary>Sets how many particles an emitter spawns a second, by a curve.</summary>
public sealed class SetParticleEffectProperty : Component, IContentComponent
{
    public required ParticleEmitter _particleSystem;
    public Curve _emissionsCurve = new([0, 0], [1, 1]);

    public void UpdateEmissions(float value) => _particleSystem.Rate = _emissionsCurve.Evaluate(value);
}
