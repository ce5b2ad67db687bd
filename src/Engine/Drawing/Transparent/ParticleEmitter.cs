using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Small flat things that come out of an object, fly for a while and vanish: puffs, sparks, rain, steam.</summary>
public sealed class ParticleEmitter : TransparentRenderer
{
    const int Most = 5000;

    record struct Particle(Vector3 Position, Vector3 Velocity, float Size, Colour Colour, float Turn, float Spin, float Life, float Age);

    static readonly IterationSafeList<ParticleEmitter> running = new();

    readonly List<Particle> alive = [];
    Bounds bounds = Bounds.Empty;
    float due;
    bool isOver;

    /// <summary>How many are born at once when it begins, and then in each second.</summary>
    public int BurstCount;
    public float Rate;

    /// <summary>How long more of them are born; 0 never ends.</summary>
    public float Duration;

    /// <summary>Each particle draws its own values between the two ends.</summary>
    public (float From, float To) Lifetime = (1, 1), Speed = (1, 1), Size = (0.1f, 0.1f), Spin;
    public (Colour From, Colour To) Colours = (Colour.White, Colour.White);

    /// <summary>They are born anywhere in this box, and fly up from it, at most so many degrees off.</summary>
    public Vector3 SpawnBoxSize;
    public float SpreadAngle;

    public Vector3 Acceleration;

    /// <summary>Over its life, from 0 to 1: how large it still is.</summary>
    public Curve SizeOverLifetime = new([0, 1], [0.7f, 1], [1, 0]);

    /// <summary>Particles that touch it vanish.</summary>
    public Collider? KillVolume;

    /// <summary>Off, nothing more is born; what flies flies on.</summary>
    public bool IsEmitting = true;
    public float RateScale = 1, TimeScale = 1;

    /// <summary>Seconds since it began.</summary>
    public float Time { get; set; }

    /// <summary>Nothing more will be born, and the last one is gone.</summary>
    public event Action? OnStopped;

    public override Bounds Bounds => bounds;
    public int Count => alive.Count;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        running.Add(this);
        Restart();
    }

    protected override void OnDisabled()
    {
        running.Remove(this);
        base.OnDisabled();
    }

    public void Restart()
    {
        alive.Clear();
        (Time, due, isOver) = (0, BurstCount, false);
    }

    internal static void AdvanceAll() => running.ForEach(static it => it.Advance(Clock.Delta * it.TimeScale));

    void Advance(float seconds)
    {
        if (isOver) return;
        bool hasEnded = Duration > 0 && Time >= Duration;
        if (IsEmitting && !hasEnded) due += Rate * RateScale * seconds;
        for (; due >= 1 && alive.Count < Most; due--) Bear();
        bounds = Bounds.Empty;
        foreach (ref var particle in CollectionsMarshal.AsSpan(alive)) Move(ref particle, seconds);
        alive.RemoveAll(static particle => particle.Age >= particle.Life);
        Time += seconds;
        if (!hasEnded || alive.Count > 0) return;
        isOver = true;
        OnStopped?.Invoke();
    }

    void Move(ref Particle particle, float seconds)
    {
        particle.Velocity += Acceleration * seconds;
        particle.Position += particle.Velocity * seconds;
        particle.Turn += particle.Spin * seconds;
        particle.Age += seconds;
        if (KillVolume is not null && KillVolume.ClosestPoint(particle.Position) == particle.Position) particle.Age = particle.Life;
        var reach = new Vector3(particle.Size);
        bounds = bounds.Including(new Bounds(particle.Position - reach, particle.Position + reach));
    }

    void Bear()
    {
        var place = Object.LocalToWorld;
        var from = Vector3.Transform(new Vector3(Rng.Float(-0.5f, 0.5f), Rng.Float(-0.5f, 0.5f), Rng.Float(-0.5f, 0.5f)) * SpawnBoxSize, place);
        var way = Vector3.Transform(Vector3.UnitY, Rotations.FromDegrees(Rng.Float(0, SpreadAngle), Rng.Float(0, 360), 0));
        var colour = Colour.Lerp(Colours.From, Colours.To, Rng.Float());
        alive.Add(new(from, Vector3.TransformNormal(way, place) * Draw(Speed), Draw(Size) * place.Size, colour, Rng.Float(0, MathF.Tau), Draw(Spin), Draw(Lifetime), 0));

        static float Draw((float From, float To) ends) => Rng.Float(ends.From, ends.To);
    }

    private protected override void AddQuads(List<WorldQuad> pieces, Camera camera)
    {
        Vector3 right = camera.Object.Right, up = camera.Object.Up;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(alive))
        {
            float size = particle.Size * SizeOverLifetime.Evaluate(particle.Age / particle.Life);
            var (sin, cos) = MathF.SinCos(particle.Turn);
            Vector3 across = (right * cos + up * sin) * size, above = (up * cos - right * sin) * size;
            pieces.Add(new(particle.Position - (across + above) / 2, across, above, WorldQuad.FullUvRect, particle.Colour));
        }
    }
}
