using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Which things a pass draws.</summary>
[Flags]
enum DrawSet { Static = 1, Dynamic = 2, All = 3 }

/// <summary>One camera's picture in the making: what its passes need, and what they hand on to each other.</summary>
sealed partial class RenderView(Camera camera)
{
    /// <summary>How a picture is made. The soft shadows of simple shapes will come first: the world is lit through them.</summary>
    public static readonly RenderPass[] Passes =
    [
        new ShadowMapPass(), new PlanarReflectionPass(), new OpaquePass(), new SkyPass(), new BlobShadowAndHaloPass(), new TransparentPass(),
        new PrecipitationPass(isOverInk: false), new AmbientOcclusionPass(), new InkOutlinePass(), new AntiAliasingPass(), new PrecipitationPass(isOverInk: true),
    ];

    static readonly List<(float Distance, OpaqueRenderer Renderer)> near = [];
    readonly Frustum frustum = new();
    Vector3 shadowMiddle;
    float shadowReach;
    int shadowAge;

    public Camera Camera => camera;

    /// <summary>
    /// The first picture is drawn while nobody looks. It takes in even what cannot be seen yet, such as unlit lamps and people who
    /// have still to come: whatever is drawn for the first time holds up its frame.
    /// </summary>
    public bool IsWarmingUp { get; private set; } = true;

    /// <summary>That which the layers were made for. There are none before the first picture.</summary>
    public RenderQuality Quality { get; private set; } = null!;

    /// <summary>What is to be drawn now.</summary>
    public DrawSet DrawSet { get; private set; } = DrawSet.All;

    /// <summary>Colour, shape and depth of the world, before there is any ink.</summary>
    public RenderTarget SceneBuffer { get; private set; } = new(1, 1);

    /// <summary>Where the ink pass draws: into the finished picture, if nothing follows.</summary>
    public RenderTarget InkTarget => Quality.AntiAliasing is not AntiAliasingMode.None || SceneBuffer.Width != Output.Width ? InkBuffer : Output;
    RenderTarget InkBuffer { get; set; } = new(1, 1);
    public RenderTarget OcclusionBuffer { get; private set; } = new(1, 1);
    public RenderTarget ReflectionBuffer { get; private set; } = new(1, 1);
    public RenderTarget ShadowMap { get; private set; } = new(1, 1);
    public RenderTarget Output { get; private set; } = RenderTarget.Window;

    public Matrix4x4 WorldToShadowMap { get; set; }

    /// <summary>How the hand draws its lines this time.</summary>
    public Vector4 LineJitter { get; private set; }

    /// <summary>Half the width of an ink line, in pixels: the same share of every picture.</summary>
    float LineWidth => 0.95f * SceneBuffer.Height / 900;

    /// <summary>How far ink strays from the thing it belongs to, in dots. What a pass reads has to be drawn that much further.</summary>
    public float InkRadius => 4 * LineWidth + 1;

    public static Shader LoadFullScreenShader(string file, string defines = "") => new(ShaderVariantCache.WorldFolder + "screen.vert", ShaderVariantCache.WorldFolder + file, defines);

    /// <summary>Lets shaders read what was drawn so far.</summary>
    public static void SetSceneTextures(RenderTarget world)
    {
        var values = ShaderValues.Global;
        values.Set("_PictureColor", world.ColourTextures[0]);
        values.Set("_PictureShape", world.ColourTextures[1]);
        values.Set("_PictureDepth", world.DepthTexture);
    }

    /// <param name="atOnce">All of the picture is new, even where that is slow.</param>
    public void Draw(bool atOnce)
    {
        if (camera.Target is { ColourTextures: [] } depths)
        {
            depths.Begin(Colour.Clear);
            Gpu.SetOpaqueState();
            DrawOpaque(camera.ViewMatrix, camera.ProjectionMatrix, DrawSet.Static, ShaderVariant.Depth | ShaderVariant.FromAbove);
            return;
        }
        Prepare(Screen.Quality.IsTimeSliced ? 1 : MathF.Sqrt(camera.Target?.Samples ?? 1));
        if (atOnce) shadowAge = Quality.ShadowMapInterval;
        if (Quality.IsTimeSliced && !atOnce) DrawInSteps(); else DrawAll();
        IsWarmingUp = false;
    }

    public bool IsDrawing(bool moving) => (DrawSet & (moving ? DrawSet.Dynamic : DrawSet.Static)) != 0;

    /// <summary>A map serves for several frames, unless the camera looks elsewhere now.</summary>
    public bool TryBeginShadowMapUpdate(Vector3 middle, float reach)
    {
        bool isNear = reach == shadowReach && Vector3.Distance(middle, shadowMiddle) < reach * 0.05f;
        if (isNear && DrawSet == DrawSet.All && ++shadowAge < Quality.ShadowMapInterval) return false;
        (shadowMiddle, shadowReach, shadowAge) = (middle, reach, 0);
        return true;
    }

    /// <summary>Lets shaders read what serves for several frames, whichever camera has drawn in between.</summary>
    public void SetShadowAndReflectionUniforms()
    {
        var values = ShaderValues.Global;
        values.Set("_ToShadowMap", WorldToShadowMap);
        values.Set("_ShadowMap", ShadowMap.DepthTexture);
        values.Set("_ShadowSoftness", 0.035f / shadowReach);
        values.Set("_MirrorTexture", ReflectionBuffer.ColourTextures[0]);
    }

    public void DrawScene(bool isMirrored)
    {
        var target = isMirrored ? ReflectionBuffer : SceneBuffer;
        ShaderValues.Global.Set("_PictureSize", new Vector2(target.Width, target.Height));
        if (isMirrored) DrawOpaque(Matrix4x4.CreateScale(1, -1, 1) * camera.ViewMatrix, camera.ProjectionMatrix, DrawSet, ShaderVariant.Mirrored);
        else DrawOpaque(camera.ViewMatrix, camera.ProjectionMatrix, DrawSet);
    }

    /// <summary>Draws the solid things that the matrices bring into the picture, near ones first: they hide the others.</summary>
    public void DrawOpaque(in Matrix4x4 view, in Matrix4x4 projection, DrawSet share, ShaderVariant purpose = ShaderVariant.None)
    {
        var toPicture = view * projection;
        ShaderValues.Global.Set("_View", view);
        ShaderValues.Global.Set("_ViewProjection", toPicture);
        frustum.Set(toPicture);
        near.Clear();
        foreach (var renderer in Renderer.All)
            if (renderer is OpaqueRenderer solid && (share & (solid.IsDynamic ? DrawSet.Dynamic : DrawSet.Static)) != 0 && camera.IncludesLayerOf(solid.Object)
                && (solid.CastsShadow || (purpose & ShaderVariant.Depth) == 0) && solid.Bounds is var bounds && (frustum.Intersects(bounds) || IsWarmingUp))
                near.Add((Vector3.Transform(bounds.Centre, view).Z, solid));
        near.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        foreach (var (_, renderer) in near) renderer.Draw(purpose);
    }

    /// <summary>Covers the picture, or only the patches where something moves.</summary>
    /// <param name="margin">How much wider the patches are drawn, in dots.</param>
    public void DrawFullScreen(Shader shader, float margin = 0)
    {
        VertexLayout.Empty.Bind();
        shader.Use(null);
        shader.Set("patchCount", DrawSet == DrawSet.Dynamic ? patches.Count : 0);
        if (DrawSet == DrawSet.Dynamic) FillPatches(shader, margin); else Gpu.DrawProcedural(PrimitiveType.Triangles, 3);
    }

    void DrawAll()
    {
        InvalidateStaticCache();
        foreach (var pass in Passes) pass.Draw(this);
    }

    /// <summary>Makes the layers fit, and tells all shaders about this camera.</summary>
    /// <param name="scale">Dots that are drawn for each of the target, across and up.</param>
    void Prepare(float scale)
    {
        Output = camera.Target ?? Screen.WorldTarget ?? RenderTarget.Window;
        int width = Math.Max(1, (int)(Output.Width * scale)), height = Math.Max(1, (int)(Output.Height * scale));
        if (Quality != Screen.Quality || (SceneBuffer.Width, SceneBuffer.Height) != (width, height)) Rebuild(width, height);

        var values = ShaderValues.Global;
        LineJitter = values.GetVector("_Jitter");
        values.Set("_Pixel", new Vector2(1f / width, 1f / height));
        values.Set("_LineWidth", LineWidth);
        values.Set("_NearFar", new Vector2(camera.Near, camera.Far));
        values.Set("_View", camera.ViewMatrix);
        values.Set("_ViewProjection", camera.ViewProjection);
        values.Set("_HalfLens", camera.HalfViewSize);
        values.Set("_Focus", camera.FocusDistance);
        values.Set("_Background", camera.Background ?? Colour.Clear);
        values.SetKeyword("SOFT_SHADOWS_ON", Quality.HasSoftShadows);
        DefaultTextures.SetMissing(values);
        LampUniforms.Set(camera);
        SetShadowAndReflectionUniforms();
    }

    void Rebuild(int width, int height)
    {
        ReleaseTargets();
        Quality = Screen.Quality;
        SceneBuffer = new(width, height, colours: 2, depth: true);
        InkBuffer = new(width, height);
        OcclusionBuffer = new(width / 2, height / 2);
        ReflectionBuffer = Quality.ReflectionDownscale > 0 ? new(width / Quality.ReflectionDownscale, height / Quality.ReflectionDownscale, depth: true) : new(64, 64);
        ShadowMap = new(Quality.ShadowMapSize, Quality.ShadowMapSize, colours: 0, TextureFormat.ShadowMap);
        (shadowReach, shown, next, nextDraft, hasty) = (0, null, null, null, null);
        InvalidateStaticCache();
    }

    /// <summary>Gives the memory back at once, as there is much of it.</summary>
    public void ReleaseTargets()
    {
        foreach (var layer in new[] { SceneBuffer, InkBuffer, OcclusionBuffer, ReflectionBuffer, ShadowMap, nextDraft, shown?.World, shown?.Finished, next?.World, next?.Finished })
            layer?.Dispose();
        hasty?.ReleaseTargets();
    }
}
