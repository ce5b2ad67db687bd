using System.Numerics;
using Engine;
using static Game.WeatherDisplayManager;

namespace Game;

/// <summary>What is in the air over one tile of the ground, before the hour makes it thicker or faster.</summary>
public sealed class WeatherTile : Asset
{
    static readonly Vector3 size = new(TEMPLATE_WIDTH, 9, TEMPLATE_DEPTH);

    public required PrecipitationKind piece;
    public required float count;
    public required float seconds;              // that one takes from top to bottom

    public SceneObject Build(Vector3 place)
    {
        var controller = new WeatherParticleController { myParticleSystem = new() { Kind = piece, Size = size, Count = count, CyclesPerSecond = 1 / seconds } };
        var drift = Vector3.UnitX * (piece is PrecipitationKind.Mist ? 5.3f : 3.5f);         // how far beyond the tile the wind takes it, at the most
        var masker = new CameraMasker { bounds = new((-size / 2 - drift) with { Y = 0 }, (size / 2 + drift) with { Y = size.Y }) };
        masker.onVisibilityChanged += controller.OnVisibilityChanged;
        controller.myParticleSystem.Enabled = false;            // until it is seen
        return new(name) { LocalPosition = place, Components = [controller.myParticleSystem, controller, masker] };
    }
}

/// <summary>Makes a tile as thick and as fast as the hour wants it, while it can be seen.</summary>
public sealed class WeatherParticleController : Component
{
    const float LeastDensity = 1e-5f;

    public required PrecipitationVolume myParticleSystem;

    (float Count, float Speed) own;

    public bool isVisible { get; private set; }

    public void OnVisibilityChanged(bool visible)
    {
        myParticleSystem.Enabled = isVisible = visible;
        UpdateValues();
    }

    protected override void OnCreated() => own = (myParticleSystem.Count, myParticleSystem.CyclesPerSecond);
    protected override void OnStarted() => UpdateValues();

    protected override void OnUpdate()
    {
        if (isVisible) UpdateValues();
    }

    void UpdateValues() =>
        (myParticleSystem.Count, myParticleSystem.CyclesPerSecond) = (densityMultiplier > LeastDensity ? own.Count * densityMultiplier : 0, own.Speed * fallSpeedMultiplier);
}

/// <summary>For a tile that is on wherever the camera looks.</summary>
public sealed class BoundsBasedWeatherParticleController : Component
{
    protected override void OnStarted() => Object.Get<WeatherParticleController>()!.OnVisibilityChanged(true);
}
