using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Small flat things that come out of an object, fly for a while and vanish: puffs, sparks, rain, steam.</summary>
public sealed class Particles : FlatRenderer
{
    const int Most = 5000;

    record struct Particle(Vector3 Position, Vector3 Velocity, float Size, Colour Colour, float Turn, float Spin, float Life, float Age);

    static readonly LiveList<Particles> running = new();

    readonly List<Particle> alive = [];
    Bounds bounds = Bounds.None;
    float due;
    bool isOver;

    /// <summary>How many are born at once when it begins, and then in each second.</summary>
    public int Burst;
    public float Rate;

    /// <summary>How long more of them are born; 0 never ends.</summary>
    public float Seconds;

    /// <summary>Each particle draws its own values between the two ends.</summary>
    public (float From, float To) Life = (1, 1), Speed = (1, 1), Size = (0.1f, 0.1f), Spin;
    public (Colour From, Colour To) Colours = (Colour.White, Colour.White);

    /// <summary>They are born anywhere in this box, and fly up from it, at most so many degrees off.</summary>
    public Vector3 Box;
    public float Spread;

    public Vector3 Acceleration;

    /// <summary>Over its life, from 0 to 1: how large it still is.</summary>
    public Curve SizeOverLife = new([0, 1], [0.7f, 1], [1, 0]);

    /// <summary>Particles that touch it vanish.</summary>
    public Collider? EndsAt;

    /// <summary>Off, nothing more is born; what flies flies on.</summary>
    public bool Emits = true;
    public float RateFactor = 1, TimeFactor = 1;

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
        (Time, due, isOver) = (0, Burst, false);
    }

    internal static void AdvanceAll() => running.ForEach(static it => it.Advance(Clock.Delta * it.TimeFactor));

    void Advance(float seconds)
    {
        if (isOver) return;
        bool hasEnded = Seconds > 0 && Time >= Seconds;
        if (Emits && !hasEnded) due += Rate * RateFactor * seconds;
        for (; due >= 1 && alive.Count < Most; due--) Bear();
        bounds = Bounds.None;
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
        if (EndsAt is not null && EndsAt.ClosestPoint(particle.Position) == particle.Position) particle.Age = particle.Life;
        var reach = new Vector3(particle.Size);
        bounds = bounds.With(new Bounds(particle.Position - reach, particle.Position + reach));
    }

    void Bear()
    {
        var place = Object.ToWorld;
        var from = Vector3.Transform(new Vector3(Rng.Float(-0.5f, 0.5f), Rng.Float(-0.5f, 0.5f), Rng.Float(-0.5f, 0.5f)) * Box, place);
        var way = Vector3.Transform(Vector3.UnitY, Turn.Degrees(Rng.Float(0, Spread), Rng.Float(0, 360), 0));
        var colour = Colour.Lerp(Colours.From, Colours.To, Rng.Float());
        alive.Add(new(from, Vector3.TransformNormal(way, place) * Draw(Speed), Draw(Size) * place.Size, colour, Rng.Float(0, MathF.Tau), Draw(Spin), Draw(Life), 0));

        static float Draw((float From, float To) ends) => Rng.Float(ends.From, ends.To);
    }

    private protected override void AddTo(List<FlatPiece> pieces, Camera camera)
    {
        Vector3 right = camera.Object.Right, up = camera.Object.Up;
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(alive))
        {
            float size = particle.Size * SizeOverLife.At(particle.Age / particle.Life);
            var (sin, cos) = MathF.SinCos(particle.Turn);
            Vector3 across = (right * cos + up * sin) * size, above = (up * cos - right * sin) * size;
            pieces.Add(new(particle.Position - (across + above) / 2, across, above, FlatPiece.All, particle.Colour));
        }
    }
}
