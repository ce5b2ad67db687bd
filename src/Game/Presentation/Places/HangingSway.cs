using System.Numerics;
using Engine;

namespace Game;

/// <summary>Lets a thing on a thread turn and drift, further in more wind.</summary>
sealed class HangingSway : Component
{
    const float Swing = 0.12f, Twist = 16;      // metres and degrees in a light wind

    static readonly Material cloudy = new("content/shaders/cloud.frag");

    readonly float beat = Rng.Float(0.8f, 1.2f), start = Rng.Float(0, 100);
    Vector3 place;

    public static SceneObject CreateObject(HangingProp mobile, int number)
    {
        bool isCloud = mobile.Name == "cloud";
        var renderer = new MeshRenderer { Mesh = new(mobile.Model.Mesh), Materials = [isCloud ? cloudy : Material.Default], CastsShadow = false };
        var thing = new SceneObject(mobile.Name) { LocalPosition = mobile.Position, Components = [renderer, new HangingSway()] };
        if (isCloud) thing.Add(new PainterlyCloudObject { tile = { value = number, active = true } });
        return thing;
    }

    protected override void OnStarted() => place = Object.LocalPosition;

    protected override void OnUpdate()
    {
        float time = start + (float)Clock.Time * beat, wind = MathF.Sqrt(ShaderManager.windStrength);      // even in a storm no card shows its edge
        Object.LocalPosition = place + new Vector3(MathF.Sin(time * 0.9f), MathF.Sin(time * 1.7f) * 0.35f, MathF.Cos(time * 0.7f)) * Swing * wind;
        Object.LocalRotation = Rotations.FromDegrees(0, MathF.Sin(time * 0.43f) * Twist * wind, MathF.Sin(time * 1.1f) * 3 * wind);
    }
}
