using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Renders the sun's shadow map: an orthographic depth image of the area around the camera's focus.</summary>
sealed class ShadowMapPass : RenderPass
{
    const float SunDistance = 40;                       // metres from the light's near plane to the map's centre
    const float MinRadius = 2.5f, MaxRadius = 20;       // metres
    const float SlopeBias = 1.5f;                       // texels; prevents shadow acne on faces that the sun grazes

    /// <summary>The direction from which the light comes that throws the shadows.</summary>
    public static Vector3 DirectionToSun
    {
        get
        {
            var toSun = ShaderValues.Global.GetVector("_SunDirection").AsVector3();
            return Vector3.Normalize(toSun == Vector3.Zero ? new(0, 1, -1) : toSun);
        }
    }

    public override void Draw(RenderView view)
    {
        // The map is centred on the ground a little behind the focus, and is somewhat wider than the view there.
        var camera = view.Camera;
        float radius = Math.Clamp(camera.FocusDistance * camera.HalfViewSize.X * 1.35f, MinRadius, MaxRadius);
        var focus = camera.FocusPoint;
        float groundHeight = focus.Y > -radius ? 0 : focus.Y;       // off-screen set-ups stand far below the world
        var centre = (focus with { Y = groundHeight }) + (camera.Object.Forward with { Y = 0 }) * radius * 0.15f;
        if (!view.TryBeginShadowMapUpdate(centre, radius)) return;

        view.WorldToShadowMap = CreateSunViewProjection(centre, radius);
        view.SetShadowUniforms();
        view.ShadowMap.Begin(Colour.Clear);
        if (view.Quality.ShadowMapSize == 0) return;

        var casters = view.Quality.IsTimeSliced ? DrawSet.Static : DrawSet.All;
        Gpu.SetOpaqueState();
        Gpu.Gl.Enable(EnableCap.PolygonOffsetFill);
        Gpu.Gl.PolygonOffset(SlopeBias, 0);
        view.DrawOpaque(view.WorldToShadowMap, Matrix4x4.Identity, casters, ShaderVariant.Depth);
        Gpu.Gl.Disable(EnableCap.PolygonOffsetFill);
    }

    static Matrix4x4 CreateSunViewProjection(Vector3 centre, float radius)
    {
        var sunPosition = centre + DirectionToSun * SunDistance;
        return Matrix4x4.CreateLookAtLeftHanded(sunPosition, centre, Vector3.UnitY)
            * Matrix4x4.CreateScale(1 / radius, 1 / radius, 1 / SunDistance)
            * Matrix4x4.CreateTranslation(0, 0, -1);
    }
}
