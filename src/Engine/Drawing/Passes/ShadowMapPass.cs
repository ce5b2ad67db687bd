using System.Numerics;

namespace Engine;

/// <summary>What the sun sees: whatever is not in this picture lies in the shade.</summary>
sealed class ShadowMapPass : ViewPass
{
    const float SunDistance = 40;

    public override void Draw(View view)
    {
        var camera = view.Camera;
        float reach = Math.Clamp(camera.Focus * camera.HalfLens.X * 1.35f, 2.5f, 17);
        // The map lies on the ground around what the camera looks at, a little towards the back.
        var middle = camera.FocusPoint with { Y = 0 } + camera.Object.Forward with { Y = 0 } * reach * 0.15f;
        if (view.IsShadowMapDue(middle, reach))
        {
            view.ToShadowMap = LookFromSun(middle, reach);
            view.ShadowMap.Begin(Colour.Clear);
            Gpu.DrawSolid();
            if (view.Quality.ShadowMap > 0) view.DrawSolids(view.ToShadowMap, Matrix4x4.Identity, view.Quality.InSteps ? Share.Still : Share.All, Variant.Depth);
        }
        var values = ShaderValues.Global;
        values.Set("_ToShadowMap", view.ToShadowMap);
        values.Set("_ShadowMap", view.ShadowMap.Depth);
        values.Set("_ShadowSoftness", 0.035f / reach);
    }

    static Matrix4x4 LookFromSun(Vector3 middle, float reach)
    {
        var sun = ShaderValues.Global.GetVector("_SunDirection").AsVector3();
        if (sun == Vector3.Zero) sun = new(0, 1, -1);
        return Matrix4x4.CreateLookAtLeftHanded(middle + Vector3.Normalize(sun) * SunDistance, middle, Vector3.UnitY)
             * Matrix4x4.CreateScale(1 / reach, 1 / reach, 1 / SunDistance) * Matrix4x4.CreateTranslation(0, 0, -1);
    }
}
