using System.ComponentModel.DataAnnotations;
using System.Numerics;
using Engine;
using static Game.WeatherDisplayManager;

namespace Game;

/// <summary>
/// An asset that describes the rain, snow, leaves or mist over one tile of ground, before the time of day scales its
/// density and speed.
/// </summary>
public sealed class WeatherTile : Asset
{
    // How far particles can drift sideways out of their tile, in metres.
    const float MaxDrift = 3.5f, MaxMistDrift = 5.3f;

    static readonly Vector3 size = new(TEMPLATE_WIDTH, 9, TEMPLATE_DEPTH);

    /// <summary>The kind of particle that this weather effect shows, such as rain, snow, leaves or mist.</summary>
    public required PrecipitationKind particle;

    /// <summary>The number of weather particles in one tile.</summary>
    [Range(0, double.MaxValue)] public required float count;

    /// <summary>The seconds that a weather particle takes to fall from the top of the tile to the ground.</summary>
    [Range(0.01, double.MaxValue)] public required float seconds;

    /// <summary>
    /// Creates the scene object that shows weather particles over one tile of ground, and runs only while in view.
    /// </summary>
    public SceneObject Build(Vector3 localPosition)
    {
        var volume = new PrecipitationVolume
        {
            Particle = particle,
            Size = size,
            Count = count,
            CyclesPerSecond = 1 / seconds,
            Enabled = false,
        };
        var controller = new WeatherParticleController { myParticleSystem = volume };

        var extent = size / 2 + Vector3.UnitX * (particle is PrecipitationKind.Mist ? MaxMistDrift : MaxDrift);
        var masker = new CameraMasker { bounds = new((-extent) with { Y = 0 }, extent with { Y = size.Y }) };
        masker.onVisibilityChanged += controller.OnVisibilityChanged;

        return new(name) { LocalPosition = localPosition, Components = [volume, controller, masker] };
    }
}
