using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>What the sun sees: whatever is not in this picture lies in the shade.</summary>
sealed class ShadowMapPass : RenderPass
{
    const float SunDistance = 40;
    const float Slack = 1.5f;                   // dots of the map: without it, a face that the sun only grazes is speckled with its own shadow

    public override void Draw(RenderView view)
    {
        var camera = view.Camera;
        float reach = Math.Clamp(camera.FocusDistance * camera.HalfViewSize.X * 1.35f, 2.5f, 17);
        // The map lies on the ground around what the camera looks at, a little towards the back.
        var middle = camera.FocusPoint with { Y = 0 } + camera.Object.Forward with { Y = 0 } * reach * 0.15f;
        if (!view.TryBeginShadowMapUpdate(middle, reach)) return;
        view.WorldToShadowMap = LookFromSun(middle, reach);
        view.SetShadowAndReflectionUniforms();
        view.ShadowMap.Begin(Colour.Clear);
        if (view.Quality.ShadowMapSize == 0) return;
        Gpu.SetOpaqueState();
        Gpu.Gl.Enable(EnableCap.PolygonOffsetFill);
        Gpu.Gl.PolygonOffset(Slack, 0);
        view.DrawOpaque(view.WorldToShadowMap, Matrix4x4.Identity, view.Quality.IsTimeSliced ? DrawSet.Static : DrawSet.All, ShaderVariant.Depth);
        Gpu.Gl.Disable(EnableCap.PolygonOffsetFill);
    }

    static Matrix4x4 LookFromSun(Vector3 middle, float reach)
    {
        var sun = ShaderValues.Global.GetVector("_SunDirection").AsVector3();
        if (sun == Vector3.Zero) sun = new(0, 1, -1);
        return Matrix4x4.CreateLookAtLeftHanded(middle + Vector3.Normalize(sun) * SunDistance, middle, Vector3.UnitY)
             * Matrix4x4.CreateScale(1 / reach, 1 / reach, 1 / SunDistance) * Matrix4x4.CreateTranslation(0, 0, -1);
    }
}
