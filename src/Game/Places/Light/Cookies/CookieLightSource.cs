using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lets a lamp throw soft shapes of light onto the view at night. They fade with the lamp's distance, towards the
/// border of the view, and while something on the <see cref="CookieMaskLayer"/> hides the lamp.
/// </summary>
public sealed class CookieLightSource : Component
{
    /// <summary>The layer of the colliders that hide lamps.</summary>
    public const int CookieMaskLayer = 10;

    public const uint CookieMask = 1 << CookieMaskLayer;

    const float FadeOutSpeed = 2, FadeInSpeed = 3;              // per second
    const float RayLength = 1000;

    static readonly Vector2 centreOfView = new(0.5f);

    public required CookieSourceConfig config;

    CookieElement[] elements = [];
    Vector2 viewportPosition;
    float intensity;
    float visibility = 1;

    /// <summary>Creates an object for each lamp of a model that throws light onto the view.</summary>
    public static IEnumerable<SceneObject> Create(Model model) =>
        from lamp in model.Lamps
        where lamp.Cookies is not null
        let config = CMSManager.Get<CookieSourceConfig>($"cookies_{lamp.Cookies}")
        select new SceneObject(config.name)
        {
            LocalPosition = lamp.Position,
            LocalRotation = Rotations.LookAlong(lamp.Facing),
            Components = [new CookieLightSource { config = config }],
        };

    protected override void OnEnabled() => elements = config.GenerateCookieElements();

    protected override void OnDisabled()
    {
        foreach (var element in elements) element.Dispose();
        elements = [];
    }

    protected override void OnLateUpdate()
    {
        intensity = GetBaseIntensity();
        var direction = Vector2.Zero;
        if (!intensity.IsNearly(0))
        {
            viewportPosition = MainCamera.camera!.ToViewport(Object.Position).AsVector2();
            var fromCentre = viewportPosition - centreOfView;
            intensity *= Math.Clamp(1 - fromCentre.Length(), 0, 1);
            if (fromCentre != Vector2.Zero) direction = Vector2.Normalize(fromCentre);
        }

        foreach (var element in elements)
            element.Update(viewportPosition, direction, intensity * visibility, config.lightColor);
    }

    protected override void OnFixedUpdate()
    {
        if (intensity.IsNearly(0) || !MainCamera.IsSetup) return;

        float speed = IsObscured() ? -FadeOutSpeed : FadeInSpeed;
        visibility = Math.Clamp(visibility + speed * Clock.FixedTimestep, 0, 1);
    }

    /// <summary>Returns how deep in the main camera's view the lamp is, in metres; negative behind it.</summary>
    public float GetDistanceToCamera() => MainCamera.camera!.ToViewport(Object.Position).Z;

    /// <summary>Returns 0 if lamp and camera face the same way, and up to 1 if they face each other.</summary>
    public float GetViewVector() => (1 - Vector3.Dot(Object.Forward, MainCamera.camera!.Object.Forward)) / 2;

    /// <summary>Writes the lamp's depth in the view into the game's log, to set up its fading.</summary>
    public void LogDistanceToCamera() => Log.Message($"{Object.Name}: {GetDistanceToCamera():0.0} m to the camera");

    /// <summary>Returns the lamp's intensity before it fades towards the border of the view.</summary>
    float GetBaseIntensity()
    {
        if (!MainCamera.IsSetup) return 0;

        float result = config.intensityMultiplier * ShaderManager.nightFactor;
        if (result.IsNearly(0)) return 0;

        float depth = GetDistanceToCamera();
        if (depth <= 0) return 0;

        return result
            * (config.intensityOverDistance?.Evaluate(depth) ?? 1)
            * (config.intensityOverViewVector?.Evaluate(GetViewVector()) ?? 1);
    }

    bool IsObscured()
    {
        var camera = MainCamera.camera!;
        var toCamera = camera.FromViewport(new(viewportPosition, camera.Near)) - Object.Position;
        if (toCamera.Length() < 1e-5f) return false;

        var ray = new Ray(Object.Position, Vector3.Normalize(toCamera));
        return CollisionWorld.Raycast(ray, out _, RayLength, CookieMask);
    }
}
