using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Shows a <see cref="GroundPainting"/> on one quad, and keeps it sharp wherever the main camera goes. Each pixel comes
/// from the first of three textures that has it: a close-up that is painted on demand, one for the views that the scene
/// expects, and a coarse one of the whole ground. A ground away from the world's origin gets no close-ups.
/// </summary>
public sealed class PaintedGround : Component
{
    const float MinTexelsPerPixel = 0.75f;      // along either screen axis; with fewer the ground looks blurred
    const float MaxTexelsPerPixel = 2;          // beyond this, bilinear filtering skips texels and shimmers
    const float OverviewTexelsPerMetre = 10;
    const float ExpectedMargin = 0.02f, CloseUpMargin = 0.1f;       // fractions of the view's height
    const float SettledSpeed = 0.25f;           // view heights a second; a faster camera outruns a new close-up
    const int UploadTexelsPerFrame = 500_000;
    const int ProbeCount = 8;                   // intervals along each screen axis

    readonly GroundPainting painting;
    readonly MeshRenderer renderer;
    readonly Layer overview, expected;
    Layer? closeUp;
    Viewpoint previousView, checkedView;

    PaintedGround(GroundPainting painting, IReadOnlyList<Viewpoint> expectedViews)
    {
        this.painting = painting;
        renderer = new()
        {
            Mesh = new(CreateQuad(painting)), Materials = [new Material()], CastsShadow = false, IsReflected = false,
        };

        overview = Paint(GroundProjection.FromAbove(painting.Bounds, OverviewTexelsPerMetre));
        expected = GroundProjection.Covering(painting.Bounds, expectedViews, ExpectedMargin) is { } projection
            ? Paint(projection)
            : overview;

        Values.SetKeyword("GROUND_ON", true);
        Values.Set("_WashColor", painting.BaseWash?.Colour ?? Colour.Clear);
        overview.Bind(Values, "_GroundOverview");
        expected.Bind(Values, "_GroundExpected");
        SetCloseUp(null);

        Layer Paint(GroundProjection projection) => new(projection, new Texture(painting.Rasterize(projection)));
    }

    /// <summary>Whether a close-up of the ground is being painted or uploaded.</summary>
    public bool IsRepainting { get; private set; }

    // Looked up every time, because a painterly object may replace the material with a copy.
    ShaderValues Values => renderer.Materials[0]!.Values;

    /// <summary>Creates the scene object of a ground. This is slow, and may run on any thread.</summary>
    /// <param name="expectedViews">
    /// Views that look the same way, the opening view first. They and all between them are sharp from the start.
    /// </param>
    public static SceneObject Create(GroundPainting painting, IReadOnlyList<Viewpoint> expectedViews)
    {
        var ground = new PaintedGround(painting, expectedViews);
        return new("ground") { Components = [ground.renderer, ground] };
    }

    protected override void OnEnabled()
    {
        var position = Object.Position;
        Values.Set("_GroundOrigin", new Vector2(position.X, position.Z));
    }

    protected internal override void OnLateUpdate()
    {
        if (Camera.Main is not { OrthographicHalfHeight: null } camera) return;

        var view = camera.Viewpoint;
        bool isSettled = GetMovement(previousView, view, camera.FocusPoint) <= SettledSpeed * Clock.UnscaledDelta;
        previousView = view;
        if (!isSettled || IsRepainting || view == checkedView) return;

        checkedView = view;
        if (IsSharpIn(view, closeUp)) return;

        if (IsSharpIn(view, closeUp: null)) SetCloseUp(null);
        else PaintCloseUp(view);
    }

    protected override void OnDestroyed()
    {
        overview.Texture.Dispose();
        expected.Texture.Dispose();
        closeUp?.Texture.Dispose();
    }

    static MeshData CreateQuad(GroundPainting painting)
    {
        var (min, max) = painting.Bounds;
        var data = new MeshData();
        foreach (var corner in (Vector3[])[min, min with { Z = max.Z }, max, max with { Z = min.Z }])
            data.Vertices.Add(new(corner, Vector3.UnitY, PaintIndex: painting.BaseWash?.Paint ?? 0));

        data.Indices.AddRange([0, 1, 2, 0, 2, 3]);
        return data;
    }

    /// <summary>Returns how far the image around a world position moves between two views, in view heights.</summary>
    static float GetMovement(in Viewpoint from, in Viewpoint to, Vector3 focus) =>
        (from.ToViewport(focus) - to.ToViewport(focus)).AsVector2().Length()
        + MathF.Abs(from.HalfViewSize.Y / to.HalfViewSize.Y - 1);

    /// <summary>Returns whether all ground in a view would get about one texel a pixel with a given close-up.</summary>
    bool IsSharpIn(in Viewpoint view, Layer? closeUp)
    {
        for (int i = 0; i < (ProbeCount + 1) * (ProbeCount + 1); i++)
        {
            var probe = new Vector2(i % (ProbeCount + 1), i / (ProbeCount + 1)) / ProbeCount;
            if (!IsSharpAt(view, probe, closeUp)) return false;
        }
        return true;
    }

    bool IsSharpAt(in Viewpoint view, Vector2 viewportPosition, Layer? closeUp)
    {
        // The neighbouring pixel is the lower one, whose ray cannot pass above the horizon.
        if (FindGround(view, viewportPosition) is not { } point) return true;
        if (FindGround(view, viewportPosition + Vector2.UnitX / view.PixelSize) is not { } beside) return true;
        if (FindGround(view, viewportPosition - Vector2.UnitY / view.PixelSize) is not { } below) return true;

        var layer = closeUp?.Projection.Contains(point) == true ? closeUp
            : expected.Projection.Contains(point) ? expected
            : overview;
        var texel = layer.Projection.ToTexel(point);
        float horizontal = Vector2.Distance(texel, layer.Projection.ToTexel(beside));
        float vertical = Vector2.Distance(texel, layer.Projection.ToTexel(below));
        return horizontal is >= MinTexelsPerPixel and <= MaxTexelsPerPixel && vertical >= MinTexelsPerPixel;
    }

    /// <summary>Returns the world x and z of the ground at a viewport position, or null if there is none.</summary>
    Vector2? FindGround(in Viewpoint view, Vector2 viewportPosition)
    {
        var (min, max) = painting.Bounds;
        var ray = view.GetRay(viewportPosition);
        float distance = (min.Y - ray.Origin.Y) / ray.Direction.Y;
        var point = ray.PointAt(distance);

        bool isOnGround = distance > 0 && point.X >= min.X && point.X <= max.X && point.Z >= min.Z && point.Z <= max.Z;
        return isOnGround ? new(point.X, point.Z) : null;
    }

    async void PaintCloseUp(Viewpoint view)
    {
        if (GroundProjection.Covering(painting.Bounds, [view], CloseUpMargin) is not { } projection) return;

        IsRepainting = true;
        using var bitmap = await Task.Run(() => painting.Rasterize(projection));
        var texture = Gpu.IsReady ? await UploadOverSeveralFrames(bitmap) : new Texture(1, 1, TextureFormat.Colour);
        IsRepainting = false;

        if (IsDestroyed) texture.Dispose();
        else SetCloseUp(new(projection, texture));
    }

    static async Task<Texture> UploadOverSeveralFrames(SKBitmap bitmap)
    {
        var texture = new Texture(bitmap.Width, bitmap.Height, TextureFormat.Colour);
        int rowsPerFrame = UploadTexelsPerFrame / bitmap.Width;
        for (int top = 0; top < bitmap.Height; top += rowsPerFrame)
        {
            using var rows = new SKBitmap();
            bitmap.ExtractSubset(rows, new(0, top, bitmap.Width, Math.Min(top + rowsPerFrame, bitmap.Height)));
            texture.UploadRegion(rows, 0, top);
            await new Frames(1);
        }
        return texture;
    }

    void SetCloseUp(Layer? layer)
    {
        closeUp?.Texture.Dispose();
        closeUp = layer;
        (layer ?? expected).Bind(Values, "_GroundCloseUp");
    }

    /// <summary>One texture of the ground, with the projection in which it was painted.</summary>
    sealed record Layer(GroundProjection Projection, Texture Texture)
    {
        /// <summary>Sets the two uniforms of ground.glsl whose names begin with the given one.</summary>
        public void Bind(ShaderValues values, string name)
        {
            var (u, v, w) = (Projection.X / Projection.Width, Projection.Y / Projection.Height, Projection.W);
            values.Set($"{name}Texture", Texture);
            values.Set($"{name}Projection", [u.X, u.Y, u.Z, v.X, v.Y, v.Z, w.X, w.Y, w.Z]);
        }
    }
}
