using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A particle system that is simulated on the CPU in world space and drawn as billboards, for puffs, sparks or steam.
/// </summary>
public sealed class ParticleEmitter : TransparentRenderer, IContentComponent
{
    const int MaxParticles = 5000;

    static readonly IterationSafeList<ParticleEmitter> active = new();

    readonly List<Particle> particles = [];
    Bounds bounds = Bounds.Empty;
    float pendingSpawns;
    bool isStopped;

    /// <summary>The number of particles that are spawned at once when the emitter starts.</summary>
    public int BurstCount;

    /// <summary>The number of particles that are spawned per second.</summary>
    public float Rate;

    /// <summary>How many seconds the emitter keeps spawning particles; 0 means forever.</summary>
    public float Duration;

    /// <summary>The range from which each particle's lifetime in seconds is picked at random.</summary>
    public (float From, float To) Lifetime = (1, 1);

    /// <summary>The range from which each particle's initial speed in metres per second is picked at random.</summary>
    public (float From, float To) Speed = (1, 1);

    /// <summary>The range from which each particle's size in metres is picked at random.</summary>
    public (float From, float To) Size = (0.1f, 0.1f);

    /// <summary>The range from which each particle's spin in radians per second is picked at random.</summary>
    public (float From, float To) Spin;

    /// <summary>The two colours between which each particle's colour is picked at random.</summary>
    public (Colour From, Colour To) Colours = (Colour.White, Colour.White);

    /// <summary>The size of the box in which particles spawn, centred on the emitter in its local space.</summary>
    public Vector3 SpawnBoxSize;

    /// <summary>The largest angle in degrees between a new particle's direction and the emitter's up axis.</summary>
    public float SpreadAngle;

    /// <summary>The acceleration of all particles in world space, in metres per second squared.</summary>
    public Vector3 Acceleration;

    /// <summary>The factor on a particle's size over its normalized age, from 0 to 1.</summary>
    public Curve SizeOverLifetime = new([0, 1], [0.7f, 1], [1, 0]);

    /// <summary>An optional collider that removes the particles which enter it.</summary>
    public Collider? KillVolume;

    /// <summary>Whether the emitter spawns particles over time. Existing particles move on either way.</summary>
    public bool IsEmitting = true;

    /// <summary>A multiplier for the number of particles that the emitter spawns per second.</summary>
    public float RateScale = 1;

    /// <summary>A factor on the speed of the whole particle simulation.</summary>
    public float TimeScale = 1;

    /// <summary>Raised when the emitter's duration is over and its last particle has died.</summary>
    public event Action? OnStopped;

    /// <summary>The simulated seconds since the emitter started.</summary>
    public float Time { get; private set; }

    /// <summary>The number of living particles.</summary>
    public int Count => particles.Count;

    public override Bounds Bounds => bounds;

    /// <summary>Removes all particles and starts the emitter from the beginning, with its burst.</summary>
    public void Restart()
    {
        particles.Clear();
        Time = 0;
        pendingSpawns = BurstCount;
        isStopped = false;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        active.Add(this);
        Restart();
    }

    protected override void OnDisabled()
    {
        active.Remove(this);
        base.OnDisabled();
    }

    internal static void AdvanceAll() =>
        active.ForEach(static emitter => emitter.Advance(Clock.Delta * emitter.TimeScale));

    internal override void CollectQuads(List<WorldQuad> quads, Camera camera)
    {
        var right = camera.Object.Right;
        var up = camera.Object.Up;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(particles))
        {
            float size = particle.Size * SizeOverLifetime.Evaluate(particle.Age / particle.Lifetime);
            var (sin, cos) = MathF.SinCos(particle.Angle);
            var axisX = (right * cos + up * sin) * size;
            var axisY = (up * cos - right * sin) * size;
            var origin = particle.Position - (axisX + axisY) / 2;
            quads.Add(new(origin, axisX, axisY, WorldQuad.FullUvRect, particle.Colour));
        }
    }

    static float Pick(float from, float to) => Rng.PresentationSource.NextFloat(from, to);
    static float Pick((float From, float To) range) => Pick(range.From, range.To);

    void Advance(float seconds)
    {
        if (isStopped) return;

        bool isDurationOver = Duration > 0 && Time >= Duration;
        if (IsEmitting && !isDurationOver) pendingSpawns += Rate * RateScale * seconds;
        while (pendingSpawns >= 1 && particles.Count < MaxParticles)
        {
            Spawn();
            pendingSpawns--;
        }

        bounds = Bounds.Empty;
        foreach (ref var particle in CollectionsMarshal.AsSpan(particles)) Simulate(ref particle, seconds);
        particles.RemoveAll(static particle => particle.Age >= particle.Lifetime);
        Time += seconds;

        if (isDurationOver && particles.Count == 0)
        {
            isStopped = true;
            OnStopped?.Invoke();
        }
    }

    void Simulate(ref Particle particle, float seconds)
    {
        particle.Velocity += Acceleration * seconds;
        particle.Position += particle.Velocity * seconds;
        particle.Angle += particle.Spin * seconds;
        particle.Age += seconds;

        bool isKilled = KillVolume is not null && KillVolume.ClosestPoint(particle.Position) == particle.Position;
        if (isKilled) particle.Age = particle.Lifetime;

        var padding = new Vector3(particle.Size);
        bounds = bounds.Including(new Bounds(particle.Position - padding, particle.Position + padding));
    }

    void Spawn()
    {
        var transform = Object.LocalToWorld;
        var inUnitBox = new Vector3(Pick(-0.5f, 0.5f), Pick(-0.5f, 0.5f), Pick(-0.5f, 0.5f));
        var spread = Rotations.FromDegrees(Pick(0, SpreadAngle), Pick(0, 360), 0);
        var direction = spread.Rotate(Vector3.UnitY);

        particles.Add(new Particle
        {
            Position = Vector3.Transform(inUnitBox * SpawnBoxSize, transform),
            Colour = Colour.Lerp(Colours.From, Colours.To, Pick(0, 1)),
            Velocity = Vector3.TransformNormal(direction, transform) * Pick(Speed),
            Size = Pick(Size) * transform.MaxScale,
            Angle = Pick(0, MathF.Tau),
            Spin = Pick(Spin),
            Lifetime = Pick(Lifetime),
        });
    }

    /// <summary>The state of one simulated particle, in world space, radians and seconds.</summary>
    struct Particle
    {
        public Vector3 Position, Velocity;
        public Colour Colour;
        public float Size;
        public float Angle, Spin;
        public float Age, Lifetime;
    }
}
