using System.Numerics;
using Engine;

namespace Game;

/// <summary>Makes a prop that hangs on a thread drift and twist, the further the stronger the wind is.</summary>
sealed class HangingSway : Component
{
    // Amplitudes at a wind strength of 1.
    const float DriftMetres = 0.12f;
    const float YawDegrees = 16;
    const float RollDegrees = 3;

    static readonly Material cloudMaterial = new("content/shaders/cloud.frag");

    readonly float speed = Rng.PresentationSource.NextFloat(0.8f, 1.2f);
    readonly float timeOffset = Rng.PresentationSource.NextFloat(0, 100);
    Vector3 restPosition;

    /// <summary>Creates the swaying scene object for a hanging prop. A "cloud" gets the cloud shader.</summary>
    /// <param name="index">The prop's index within its place, which gives each cloud a different pattern.</param>
    public static SceneObject CreateObject(HangingProp prop, int index)
    {
        bool isCloud = prop.Name == "cloud";
        var renderer = new MeshRenderer
        {
            Mesh = new(prop.Model.Mesh),
            Materials = [isCloud ? cloudMaterial : Material.Default],
            CastsShadow = false,
        };

        // The sway has an object of its own, so that other components can move the whole.
        var swaying = new SceneObject("sway") { Components = [renderer, new HangingSway()] };
        if (isCloud) swaying.Add(new PainterlyCloudObject { tile = { value = index, active = true } });

        var hanging = new SceneObject(prop.Name) { LocalPosition = prop.Position, Children = [swaying] };
        ComponentSet.AddTo(hanging, prop.Name);
        return hanging;
    }

    protected override void OnStarted() => restPosition = Object.LocalPosition;

    protected override void OnUpdate()
    {
        float time = timeOffset + (float)Clock.Time * speed;
        float wind = MathF.Sqrt(ShaderManager.windStrength);    // damped, so that no storm turns a flat prop edge-on

        var drift = new Vector3(MathF.Sin(time * 0.9f), MathF.Sin(time * 1.7f) * 0.35f, MathF.Cos(time * 0.7f));
        Object.LocalPosition = restPosition + drift * DriftMetres * wind;

        float yaw = MathF.Sin(time * 0.43f) * YawDegrees * wind;
        float roll = MathF.Sin(time * 1.1f) * RollDegrees * wind;
        Object.LocalRotation = Rotations.FromDegrees(0, yaw, roll);
    }
}
