using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>Which things a pass draws.</summary>
[Flags]
enum Share { Still = 1, Moving = 2, All = 3 }

/// <summary>One camera's picture in the making: what its passes need, and what they hand on to each other.</summary>
sealed partial class View(Camera camera)
{
    /// <summary>How a picture is made. The soft shadows of simple shapes will come first: the world is lit through them.</summary>
    public static readonly ViewPass[] Passes =
    [
        new ShadowMapPass(), new MirrorPass(), new WorldPass(), new SkyPass(), new SpotPass(), new FlatPass(),
        new FallPass(isOverInk: false), new NookPass(), new InkPass(), new SmoothPass(), new FallPass(isOverInk: true),
    ];

    static readonly List<(float Distance, SolidRenderer Renderer)> near = [];
    readonly Frustum frustum = new();
    Vector3 shadowMiddle;
    float shadowReach;
    int shadowAge;

    public Camera Camera => camera;

    /// <summary>
    /// The first picture is drawn while nobody looks. It takes in even what cannot be seen yet, such as unlit lamps and people who
    /// have still to come: whatever is drawn for the first time holds up its frame.
    /// </summary>
    public bool IsFirst { get; private set; } = true;

    /// <summary>That which the layers were made for. There are none before the first picture.</summary>
    public Quality Quality { get; private set; } = null!;

    /// <summary>What is to be drawn now.</summary>
    public Share Share { get; private set; } = Share.All;

    /// <summary>Colour, shape and depth of the world, before there is any ink.</summary>
    public RenderTarget World { get; private set; } = new(1, 1);

    /// <summary>Where the ink pass draws: into the finished picture, if nothing follows.</summary>
    public RenderTarget Inked => Quality.Smoothing is not Smoothing.None || World.Width != Output.Width ? Draft : Output;
    RenderTarget Draft { get; set; } = new(1, 1);
    public RenderTarget Nooks { get; private set; } = new(1, 1);
    public RenderTarget Mirror { get; private set; } = new(1, 1);
    public RenderTarget ShadowMap { get; private set; } = new(1, 1);
    public RenderTarget Output { get; private set; } = RenderTarget.Window;

    public Matrix4x4 ToShadowMap { get; set; }

    /// <summary>How the hand draws its lines this time.</summary>
    public Vector4 Jitter { get; private set; }

    /// <summary>Half the width of an ink line, in pixels: the same share of every picture.</summary>
    float LineWidth => 0.95f * World.Height / 900;

    /// <summary>How far ink strays from the thing it belongs to, in dots. What a pass reads has to be drawn that much further.</summary>
    public float InkReach => 4 * LineWidth + 1;

    public static Shader Load(string file, string defines = "") => new(ShaderFamily.World + "screen.vert", ShaderFamily.World + file, defines);

    /// <summary>Lets shaders read what was drawn so far.</summary>
    public static void ShowLayers(RenderTarget world)
    {
        var values = ShaderValues.Global;
        values.Set("_PictureColor", world.Colours[0]);
        values.Set("_PictureShape", world.Colours[1]);
        values.Set("_PictureDepth", world.Depth);
    }

    /// <param name="atOnce">All of the picture is new, even where that is slow.</param>
    public void Draw(bool atOnce)
    {
        if (camera.Target is { Colours: [] } depths)
        {
            depths.Begin(Colour.Clear);
            Gpu.DrawSolid();
            DrawSolids(camera.View, camera.Projection, Share.Still, Variant.Depth | Variant.FromAbove);
            return;
        }
        Prepare(Screen.Quality.InSteps ? 1 : MathF.Sqrt(camera.Target?.Samples ?? 1));
        if (atOnce) shadowAge = Quality.ShadowEvery;
        if (Quality.InSteps && !atOnce) DrawInSteps(); else DrawAll();
        IsFirst = false;
    }

    public bool Wants(bool moving) => (Share & (moving ? Share.Moving : Share.Still)) != 0;

    /// <summary>A map serves for several frames, unless the camera looks elsewhere now.</summary>
    public bool IsShadowMapDue(Vector3 middle, float reach)
    {
        bool isNear = reach == shadowReach && Vector3.Distance(middle, shadowMiddle) < reach * 0.05f;
        if (isNear && Share == Share.All && ++shadowAge < Quality.ShadowEvery) return false;
        (shadowMiddle, shadowReach, shadowAge) = (middle, reach, 0);
        return true;
    }

    /// <summary>Lets shaders read what serves for several frames, whichever camera has drawn in between.</summary>
    public void ShowMaps()
    {
        var values = ShaderValues.Global;
        values.Set("_ToShadowMap", ToShadowMap);
        values.Set("_ShadowMap", ShadowMap.Depth);
        values.Set("_ShadowSoftness", 0.035f / shadowReach);
        values.Set("_MirrorTexture", Mirror.Colours[0]);
    }

    public void DrawWorld(bool isMirrored)
    {
        var target = isMirrored ? Mirror : World;
        ShaderValues.Global.Set("_PictureSize", new Vector2(target.Width, target.Height));
        if (isMirrored) DrawSolids(Matrix4x4.CreateScale(1, -1, 1) * camera.View, camera.Projection, Share, Variant.Mirrored);
        else DrawSolids(camera.View, camera.Projection, Share);
    }

    /// <summary>Draws the solid things that the matrices bring into the picture, near ones first: they hide the others.</summary>
    public void DrawSolids(in Matrix4x4 view, in Matrix4x4 projection, Share share, Variant purpose = Variant.None)
    {
        var toPicture = view * projection;
        ShaderValues.Global.Set("_View", view);
        ShaderValues.Global.Set("_ViewProjection", toPicture);
        frustum.Set(toPicture);
        near.Clear();
        foreach (var renderer in Renderer.All)
            if (renderer is SolidRenderer solid && (share & (solid.Moves ? Share.Moving : Share.Still)) != 0 && camera.Sees(solid.Object)
                && (solid.CastsShadow || (purpose & Variant.Depth) == 0) && solid.Bounds is var bounds && (frustum.Touches(bounds) || IsFirst))
                near.Add((Vector3.Transform(bounds.Centre, view).Z, solid));
        near.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        foreach (var (_, renderer) in near) renderer.Draw(purpose);
    }

    /// <summary>Covers the picture, or only the patches where something moves.</summary>
    /// <param name="margin">How much wider the patches are drawn, in dots.</param>
    public void Fill(Shader shader, float margin = 0)
    {
        VertexLayout.Empty.Use();
        shader.Use(null);
        shader.Set("patchCount", Share == Share.Moving ? patches.Count : 0);
        if (Share == Share.Moving) FillPatches(shader, margin); else Gpu.DrawBare(PrimitiveType.Triangles, 3);
    }

    void DrawAll()
    {
        ForgetSteps();
        foreach (var pass in Passes) pass.Draw(this);
    }

    /// <summary>Makes the layers fit, and tells all shaders about this camera.</summary>
    /// <param name="scale">Dots that are drawn for each of the target, across and up.</param>
    void Prepare(float scale)
    {
        Output = camera.Target ?? Screen.Backdrop ?? RenderTarget.Window;
        int width = Math.Max(1, (int)(Output.Width * scale)), height = Math.Max(1, (int)(Output.Height * scale));
        if (Quality != Screen.Quality || (World.Width, World.Height) != (width, height)) Rebuild(width, height);

        var values = ShaderValues.Global;
        Jitter = values.GetVector("_Jitter");
        values.Set("_Pixel", new Vector2(1f / width, 1f / height));
        values.Set("_LineWidth", LineWidth);
        values.Set("_NearFar", new Vector2(camera.Near, camera.Far));
        values.Set("_View", camera.View);
        values.Set("_ViewProjection", camera.ToPicture);
        values.Set("_HalfLens", camera.HalfLens);
        values.Set("_Focus", camera.Focus);
        values.Set("_Background", camera.Background ?? Colour.Clear);
        values.SetKeyword("SOFT_SHADOWS_ON", Quality.HasSoftShadows);
        Gouache.FillIn(values);
        LampValues.Set(camera);
        ShowMaps();
    }

    void Rebuild(int width, int height)
    {
        Free();
        Quality = Screen.Quality;
        World = new(width, height, colours: 2, depth: true);
        Draft = new(width, height);
        Nooks = new(width / 2, height / 2);
        Mirror = Quality.Mirror > 0 ? new(width / Quality.Mirror, height / Quality.Mirror, depth: true) : new(64, 64);
        ShadowMap = new(Quality.ShadowMap, Quality.ShadowMap, colours: 0, TextureFormat.ShadowMap);
        (shadowReach, shown, next, nextDraft, hasty) = (0, null, null, null, null);
        ForgetSteps();
    }

    /// <summary>Gives the memory back at once, as there is much of it.</summary>
    public void Free()
    {
        foreach (var layer in new[] { World, Draft, Nooks, Mirror, ShadowMap, nextDraft, shown?.World, shown?.Finished, next?.World, next?.Finished })
            layer?.Dispose();
        hasty?.Free();
    }
}
