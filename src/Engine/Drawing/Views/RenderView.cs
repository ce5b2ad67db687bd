using System.Numerics;
using Silk.NET.OpenGL;

namespace Engine;

/// <summary>
/// Runs the render pipeline for one camera, and owns the intermediate render targets that its passes share.
/// </summary>
sealed partial class RenderView(Camera camera)
{
    /// <summary>The index of the scene buffer's attachment for the lit colour.</summary>
    public const int ColourAttachment = 0;

    /// <summary>
    /// The index of the scene render target's attachment that holds the data for ink outlines: normals, part ids and
    /// ink strength.
    /// </summary>
    public const int InkDataAttachment = 1;

    const float ShadowPenumbra = 0.035f;        // divided by the shadow map's radius, this is the filter radius in UV
    const int StaticShadowMapInterval = 4;      // frames; only the sun moves the shadows of static objects
    const float ShadowDriftTolerance = 0.05f;   // of that radius; a camera that moves further gets a new map at once
    const int SkyReflectionSize = 64;           // pixels, for a reflection that shows only the sky

    /// <summary>The render pipeline: all passes, in the order in which they run.</summary>
    public static readonly RenderPass[] Passes =
    [
        new ShadowMapPass(),
        new PlanarReflectionPass(),
        new OpaquePass(),
        new SkyPass(),
        new ProxyShadowPass(),
        new BlobShadowAndHaloPass(),
        new TransparentPass(),
        new PrecipitationPass(isAfterInk: false),
        new AmbientOcclusionPass(),
        new InkOutlinePass(),
        new AntiAliasingPass(),
        new PrecipitationPass(isAfterInk: true),
    ];

    static readonly List<(float Depth, OpaqueRenderer Renderer)> drawList = [];

    readonly Frustum frustum = new();
    Vector3 shadowMapCentre;
    float shadowMapRadius;
    int shadowMapAge;                           // frames
    ShownReflection reflection = new();

    public Camera Camera => camera;

    /// <summary>
    /// Whether the camera is rendering its first image, which is normally hidden by a loading screen. That image also
    /// draws culled meshes and unlit halos, so that their uploads and shader compilation cause no hitch later.
    /// </summary>
    public bool IsWarmingUp { get; private set; } = true;

    /// <summary>
    /// The graphics options for which the camera's render targets were created; null before its first image.
    /// </summary>
    public RenderQuality Quality { get; private set; } = null!;

    /// <summary>Which objects the current render pass draws: static, dynamic or all.</summary>
    public DrawSet DrawSet { get; private set; } = DrawSet.All;

    /// <summary>
    /// The render target with the scene's colour, depth and data for ink outlines, before post-processing.
    /// </summary>
    public RenderTarget SceneBuffer { get; private set; } = new(1, 1);

    /// <summary>The half-resolution render target that holds the ambient occlusion.</summary>
    public RenderTarget OcclusionBuffer { get; private set; } = new(1, 1);

    /// <summary>
    /// The render target that holds the soft shadows of proxy shapes: white where there are none, and otherwise their
    /// colour. Unused without <see cref="HasProxyShadows"/>.
    /// </summary>
    public RenderTarget ProxyShadowBuffer { get; private set; } = new(1, 1);

    /// <summary>The soft shadows that the ink outline pass applies, or null if there are none.</summary>
    public Texture? ProxyShadowTexture
    {
        get
        {
            // Moving objects are drawn over the shadows of the static ones.
            var shown = DrawSet == DrawSet.Dynamic ? frontCache!.ProxyShadows : ProxyShadowBuffer;
            return HasProxyShadows ? shown.ColourTextures[0] : null;
        }
    }

    /// <summary>Whether the current image has soft shadows of proxy shapes.</summary>
    public bool HasProxyShadows { get; set; }

    /// <summary>The quality by which proxy shapes are chosen. Time slicing omits those of moving objects.</summary>
    public ProxyShadowQualityFlag ProxyShadowQuality =>
        Quality.IsTimeSliced ? ProxyShadowQualityFlag.LowQualityOnly : ProxyShadowQualityFlag.HighQualityOnly;

    /// <summary>The render target that holds the planar reflection for puddles.</summary>
    public RenderTarget ReflectionBuffer { get; private set; } = new(1, 1);

    public RenderTarget ShadowMap { get; private set; } = new(1, 1);

    /// <summary>The render target that receives the camera's finished image.</summary>
    public RenderTarget Output { get; private set; } = RenderTarget.Window;

    /// <summary>
    /// The render target of the ink outline pass: an intermediate buffer if anti-aliasing or scaling follows, and
    /// otherwise the camera's output.
    /// </summary>
    public RenderTarget InkTarget =>
        Quality.AntiAliasing is not AntiAliasingMode.None || SceneBuffer.Width != Output.Width ? InkBuffer : Output;

    /// <summary>The transform from world space to the shadow map's clip space.</summary>
    public Matrix4x4 WorldToShadowMap { get; set; }

    /// <summary>The noise offset that makes the ink outlines of the current image wobble.</summary>
    public Vector4 LineJitter { get; private set; }

    /// <summary>How far an ink outline can lie from the edge that it belongs to, in pixels.</summary>
    public float InkRadius => 4 * LineHalfWidth + 1;

    RenderTarget InkBuffer { get; set; } = new(1, 1);

    RenderQuality WantedQuality => camera.Quality ?? Screen.Quality;

    // In pixels. Scales with the resolution, so that lines look the same on every screen.
    float LineHalfWidth => 0.95f * SceneBuffer.Height / 900;

    /// <summary>Makes the colour, ink data and depth of a scene buffer available to full-screen shaders.</summary>
    public static void SetSceneTextures(RenderTarget sceneBuffer)
    {
        var values = ShaderValues.Global;
        values.Set("_SceneColor", sceneBuffer.ColourTextures[ColourAttachment]);
        values.Set("_SceneInkData", sceneBuffer.ColourTextures[InkDataAttachment]);
        values.Set("_SceneDepth", sceneBuffer.DepthTexture);
    }

    /// <summary>Renders the camera's image into its target.</summary>
    /// <param name="forceFullRedraw">Whether to bypass time slicing and the cached shadow map.</param>
    public void Draw(bool forceFullRedraw)
    {
        if (camera.Target is { ColourTextures: [] } depthTarget)
        {
            DrawDepthOnly(depthTarget);
            return;
        }

        int samples = WantedQuality.IsTimeSliced ? 1 : camera.Target?.Samples ?? 1;
        BeginImage(resolutionScale: MathF.Sqrt(samples));
        if (forceFullRedraw) shadowMapAge = StaticShadowMapInterval;

        if (Quality.IsTimeSliced && !forceFullRedraw) DrawTimeSliced();
        else DrawAllPasses();

        IsWarmingUp = false;
    }

    /// <summary>
    /// Treats the next image as the camera's first one: it is complete at once, and prepares whatever is in the world
    /// by then.
    /// </summary>
    public void RestartWarmUp()
    {
        InvalidateStaticCache();
        shadowMapRadius = 0;                    // forces an update
        IsWarmingUp = true;
    }

    /// <summary>
    /// Returns whether the current render pass draws an object, given whether the object is dynamic or static.
    /// </summary>
    public bool IsDrawing(bool isDynamic) => Includes(DrawSet, isDynamic);

    /// <summary>
    /// Returns whether static or dynamic objects have the soft shadows of proxy shapes, and so need no blob shadows.
    /// </summary>
    public bool HasProxyShadowsOf(bool isDynamic) =>
        HasProxyShadows && !(isDynamic && ProxyShadowQuality == ProxyShadowQualityFlag.LowQualityOnly);

    /// <summary>
    /// Returns whether the shadow map must be rendered again, because it has moving shadows, is too old, or its area
    /// has moved. If so, records the new area.
    /// </summary>
    public bool TryBeginShadowMapUpdate(Vector3 centre, float radius)
    {
        bool isSameArea = radius == shadowMapRadius
            && Vector3.Distance(centre, shadowMapCentre) < radius * ShadowDriftTolerance;
        if (Quality.IsTimeSliced && isSameArea && DrawSet == DrawSet.All)
        {
            shadowMapAge++;
            if (shadowMapAge < StaticShadowMapInterval) return false;
        }

        shadowMapCentre = centre;
        shadowMapRadius = radius;
        shadowMapAge = 0;
        return true;
    }

    /// <summary>
    /// Points the global shader values at this camera's shadow map. It lasts for several frames, during which other
    /// cameras may overwrite the values.
    /// </summary>
    public void SetShadowUniforms()
    {
        var values = ShaderValues.Global;
        values.Set("_WorldToShadowMap", WorldToShadowMap);
        values.Set("_ShadowMap", ShadowMap.DepthTexture);
        values.Set("_ShadowSoftness", ShadowPenumbra / shadowMapRadius);
    }

    /// <summary>
    /// Returns whether the reflection must be rendered again. Time slicing does that only in an image that has time for
    /// it.
    /// </summary>
    public bool TryBeginReflectionUpdate()
    {
        reflection.Age++;
        return !Quality.IsTimeSliced || reflection.Buffer is null || HasTimeForReflection;
    }

    /// <summary>Makes the reflection that has just been drawn the one that puddles show.</summary>
    public void ShowReflection()
    {
        (reflection.Buffer, reflection.ViewProjection, reflection.Age) = (ReflectionBuffer, camera.ViewProjection, 0);
        SetReflectionUniforms();
    }

    /// <summary>Draws the opaque meshes as the camera sees them.</summary>
    public void DrawScene() => DrawOpaque(camera.ViewMatrix, camera.ProjectionMatrix, DrawSet, ShaderVariant.None);

    /// <summary>
    /// Draws the opaque meshes mirrored at the ground plane. Time slicing omits the moving ones, since it keeps the
    /// reflection for several images. Only the first one has them, which prepares their shaders.
    /// </summary>
    public void DrawReflectedScene()
    {
        var mirroredView = Matrix4x4.CreateScale(1, -1, 1) * camera.ViewMatrix;
        var set = !Quality.IsTimeSliced ? DrawSet : IsWarmingUp ? DrawSet.All : DrawSet.Static;
        DrawOpaque(mirroredView, camera.ProjectionMatrix, set, ShaderVariant.Reflected);
    }

    /// <summary>Frustum-culls the opaque renderers and draws them front to back, which reduces overdraw.</summary>
    public void DrawOpaque(in Matrix4x4 view, in Matrix4x4 projection, DrawSet set, ShaderVariant passVariant)
    {
        var viewProjection = view * projection;
        ShaderValues.Global.Set("_View", view);
        ShaderValues.Global.Set("_ViewProjection", viewProjection);
        frustum.Set(viewProjection);

        bool isDepthPass = (passVariant & ShaderVariant.Depth) != 0;
        bool isShadowOfThisFrame = passVariant == ShaderVariant.Depth && !Quality.IsTimeSliced;
        var toSun = ShadowMapPass.DirectionToSun;
        drawList.Clear();
        foreach (var renderer in Renderer.All)
        {
            if (renderer is not OpaqueRenderer opaque) continue;
            if (!Includes(set, opaque.IsDynamic) || !camera.IncludesLayerOf(opaque.Object)) continue;
            if (isDepthPass && !opaque.CastsShadow) continue;
            if (passVariant == ShaderVariant.Reflected && !opaque.IsReflected) continue;

            var bounds = opaque.Bounds;
            if (!frustum.Intersects(bounds) && !IsWarmingUp) continue;
            if (isShadowOfThisFrame && !IsWarmingUp && !ThrowsShadowIntoView(bounds, toSun)) continue;

            // A level plane, such as the ground, hides nothing and so goes last.
            float depth = bounds.Size.Y == 0 ? float.MaxValue : Vector3.Transform(bounds.Centre, view).Z;
            drawList.Add((depth, opaque));
        }

        drawList.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        foreach (var (_, renderer) in drawList) renderer.Draw(passVariant);
    }

    /// <summary>
    /// Runs a full-screen shader over the bound render target, or only over the dirty rectangles while the dynamic
    /// objects are drawn.
    /// </summary>
    /// <param name="margin">Pixels by which the dirty rectangles grow, to cover all that later passes sample.</param>
    public void DrawFullScreen(Shader shader, float margin = 0)
    {
        bool isPartial = DrawSet == DrawSet.Dynamic;
        VertexLayout.Empty.Bind();
        shader.Use(null);
        shader.Set("dirtyRectangleCount", isPartial ? dirtyRectangles.Count : 0);

        if (isPartial) DrawDirtyRectangles(shader, margin);
        else Gpu.DrawProcedural(PrimitiveType.Triangles, 3);
    }

    /// <summary>Frees the GPU memory of the camera's intermediate render targets immediately.</summary>
    public void ReleaseTargets()
    {
        SceneBuffer.Dispose();
        InkBuffer.Dispose();
        OcclusionBuffer.Dispose();
        ProxyShadowBuffer.Dispose();
        if (reflection.Buffer == ReflectionBuffer) reflection.Buffer = null;
        ReflectionBuffer.Dispose();
        ShadowMap.Dispose();
        ReleaseTimeSlicingTargets();
    }

    static bool Includes(DrawSet set, bool isDynamic) => (set & (isDynamic ? DrawSet.Dynamic : DrawSet.Static)) != 0;

    /// <summary>Returns whether the camera may see the shadow that an object throws on the ground.</summary>
    bool ThrowsShadowIntoView(in Bounds bounds, Vector3 toSun)
    {
        const float Depth = 2;                  // metres from the ground to the lowest surface, the water at a quay

        if (toSun.Y <= 0) return true;

        float lowestSurface = MathF.Min(0, camera.FocusPoint.Y) - Depth;
        var shift = toSun * ((lowestSurface - bounds.Max.Y) / toSun.Y);
        return camera.Frustum.Intersects(bounds.Including(new Bounds(bounds.Min + shift, bounds.Max + shift)));
    }

    RenderTarget CreateSceneBuffer(int width, int height) =>
        new(width, height, colourCount: 2, hasDepth: true, isHighRange: Output.IsHighRange);

    /// <summary>Creates a buffer for soft shadows, which are never supersampled.</summary>
    RenderTarget CreateProxyShadowBuffer() => new(
        Math.Min(SceneBuffer.Width, Output.Width),
        Math.Min(SceneBuffer.Height, Output.Height),
        isHighRange: true);

    void DrawDepthOnly(RenderTarget target)
    {
        target.Begin(Colour.Clear);
        Gpu.SetOpaqueState();
        DrawOpaque(
            camera.ViewMatrix, camera.ProjectionMatrix, DrawSet.Static, ShaderVariant.Depth | ShaderVariant.TopDown);
    }

    void DrawAllPasses()
    {
        InvalidateStaticCache();
        foreach (var pass in Passes) pass.Draw(this);
    }

    /// <summary>
    /// Points the global shader values at this camera's reflection. If the camera has moved since it was drawn, the
    /// reflection moves like a backdrop some way behind the puddles.
    /// </summary>
    void SetReflectionUniforms()
    {
        const float BackdropDistance = 1.25f;   // as a multiple of the distance to the puddle

        var puddleToBackdrop = Matrix4x4.CreateScale(BackdropDistance, camera.Object.Position);
        var values = ShaderValues.Global;
        values.Set("_ReflectionTexture", (reflection.Buffer ?? ReflectionBuffer).ColourTextures[0]);
        values.Set("_ReflectionViewProjection", puddleToBackdrop * reflection.ViewProjection);
    }

    /// <summary>
    /// Begins a camera's image: resizes its intermediate render targets if necessary, and sets its shader uniforms.
    /// </summary>
    /// <param name="resolutionScale">Rendered pixels per output pixel on each axis; above 1 is supersampling.</param>
    void BeginImage(float resolutionScale)
    {
        Output = camera.Target ?? Screen.WorldTarget ?? RenderTarget.Window;
        int width = Math.Max(1, (int)(Output.Width * resolutionScale));
        int height = Math.Max(1, (int)(Output.Height * resolutionScale));
        bool hasSizeChanged = (SceneBuffer.Width, SceneBuffer.Height) != (width, height);
        bool hasRangeChanged = SceneBuffer.IsHighRange != Output.IsHighRange;
        if (Quality != WantedQuality || hasSizeChanged || hasRangeChanged) CreateTargets(width, height);

        var values = ShaderValues.Global;
        LineJitter = values.GetVector("_Jitter");
        values.Set("_TexelSize", new Vector2(1f / width, 1f / height));
        values.Set("_LineWidth", LineHalfWidth);
        values.Set("_NearFar", new Vector2(camera.Near, camera.Far));
        values.Set("_View", camera.ViewMatrix);
        values.Set("_ViewProjection", camera.ViewProjection);
        values.Set("_HalfViewSize", camera.HalfViewSize);
        values.Set("_FocusDistance", camera.FocusDistance);
        values.Set("_Background", camera.Background ?? Colour.Clear);
        values.Set("_BackgroundOpacity", camera.IsCutout ? 0 : 1);
        values.SetKeyword("SOFT_SHADOWS_ON", Quality.HasSoftShadows);

        DefaultTextures.SetMissing(values);
        LampUniforms.Set(camera);
        SetShadowUniforms();
        SetReflectionUniforms();
    }

    void CreateTargets(int width, int height)
    {
        ReleaseTargets();
        Quality = WantedQuality;

        SceneBuffer = CreateSceneBuffer(width, height);
        InkBuffer = new(width, height, isHighRange: Output.IsHighRange);
        OcclusionBuffer = new(width / 2, height / 2);
        ProxyShadowBuffer = CreateProxyShadowBuffer();

        int downscale = Quality.ReflectionDownscale;
        ReflectionBuffer = downscale > 0
            ? new(width / downscale, height / downscale, hasDepth: true)
            : new(SkyReflectionSize, SkyReflectionSize);

        ShadowMap = new(Quality.ShadowMapSize, Quality.ShadowMapSize, colourCount: 0, TextureFormat.ShadowMap);
        shadowMapRadius = 0;                    // forces an update
    }

    /// <summary>The reflection that puddles show, with the camera's transformation when it was drawn.</summary>
    sealed class ShownReflection
    {
        public RenderTarget? Buffer;
        public Matrix4x4 ViewProjection;
        public int Age;                         // images
    }
}
