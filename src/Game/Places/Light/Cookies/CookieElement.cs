using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A sprite of light just in front of the main camera, which belongs to one lamp.</summary>
sealed class CookieElement
{
    const float MinDistance = 1;                // metres from the camera
    const float ClearanceOfNearPlane = 1.05f;

    static readonly Material lightMaterial = new("content/shaders/light.frag");

    readonly CookieElementConfig config;
    readonly SpriteRenderer renderer;
    readonly SceneObject instance;

    public CookieElement(CookieElementConfig config)
    {
        this.config = config;

        // A static sprite costs nothing while the camera rests and rendering is time-sliced.
        renderer = new()
        {
            Texture = config.Texture,
            Materials = [lightMaterial],
            IsDynamic = false,
        };
        var centred = new SceneObject { LocalPosition = new(0, -0.5f, 0), Components = [renderer] };
        instance = World.Add(new SceneObject("cookie") { Active = false, Children = [centred] });
    }

    /// <summary>Places, turns and tints the sprite. Without any intensity it is hidden.</summary>
    /// <param name="lamp">Where the main camera sees the lamp, in viewport coordinates.</param>
    /// <param name="direction">The direction from the middle of the view to the lamp.</param>
    public void Update(Vector2 lamp, Vector2 direction, float intensity, Colour lightColour)
    {
        bool isShown = !intensity.IsNearly(0) && MainCamera.IsSetup;
        if (instance.Active != isShown) instance.Active = isShown;
        if (!isShown) return;

        var camera = MainCamera.camera!;
        float distance = MathF.Max(MinDistance, camera.Near * ClearanceOfNearPlane);
        float offset = config.offset * config.distanceMultiplierOverIntensity.Evaluate(intensity);
        float roll = float.DegreesToRadians(config.rotationOverIntensity.Evaluate(intensity));

        instance.LocalPosition = camera.FromViewport(new(lamp - direction * offset, distance));
        instance.LocalRotation = camera.Object.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, roll);
        instance.LocalScale = new(config.size * distance * config.sizeOverStrength.Evaluate(intensity));
        renderer.Colour = lightColour * config.colorGradient.Evaluate(intensity);
    }

    public void Dispose() => instance.Destroy();
}
