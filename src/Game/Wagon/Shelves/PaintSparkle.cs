using Engine;
using Framework;

namespace Game;

/// <summary>A pooled burst of confetti at a shelf position that was just painted. It deactivates itself.</summary>
sealed class PaintSparkle : SceneObject
{
    public const int PoolSize = 10;

    public PaintSparkle() : base("sparkle")
    {
        var emitter = new ParticleEmitter
        {
            BurstCount = 6,
            Duration = 0.01f,
            Lifetime = (0.25f, 0.4f),
            Speed = (0.3f, 0.7f),
            Size = (0.012f, 0.022f),
            Spin = (-8, 8),
            Colours = (UIColours.Cream, UIColours.Gilt),
            SpawnBoxSize = new(0.06f, 0.2f, 0),
            SpreadAngle = 70,
            Acceleration = new(0, -2, -0.8f),
            AmbientStrength = 0,
        };
        emitter.OnStopped += () => Active = false;
        Add(emitter);
    }
}
