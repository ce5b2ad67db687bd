using System.Numerics;

namespace Engine;

/// <summary>
/// Turns the elements of a canvas into quads. An element is painted in its own pixels: units times <see cref="Scale"/>,
/// counted from its pivot. What rests lies on whole pixels of the screen and is crisp; what moves glides between them.
/// </summary>
public sealed partial class UIBatcher
{
    internal const int TexturesPerBatch = 2;     // the shader knows this number; in software it reads all of them for every dot

    /// <summary>Quads that are drawn at once.</summary>
    internal readonly record struct Batch(int Start, int Count, int FirstTexture, Canvas Canvas);

    readonly List<UIQuad> quads = [];
    readonly List<Batch> batches = [];
    readonly List<Texture> textures = [];
    Vector2 middle;
    float canvasScale, paintScale, alpha;
    Vector4 clip;
    Matrix3x2 toScreen;
    bool isOnPixels;
    Canvas canvas = null!;
    HashSet<RasterKey>? missing;             // set while nothing is drawn, only looked for

    /// <summary>Pixels a unit at which the element's pictures and letters are made.</summary>
    public float Scale { get; private set; }

    /// <summary>True while something moves: it has to be painted once more to come to rest.</summary>
    internal bool IsMoving { get; private set; }

    internal ReadOnlySpan<UIQuad> Quads => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(quads);
    internal List<Batch> Batches => batches;

    internal Texture TextureOf(in Batch batch, int number) => batch.FirstTexture + number < textures.Count ? textures[batch.FirstTexture + number] : Texture.White;

    /// <summary>What would have to be painted to show an element with all that is in it, the largest first.</summary>
    internal static List<RasterKey> FindUncached(UIObject part)
    {
        var painter = new UIBatcher { missing = [] };
        var canvas = part.Canvas ?? (Canvas.All.Count > 0 ? Canvas.All[0] : new());
        canvas.FitToScreen();
        part.LayOut();
        painter.Scale = canvas.Scale;
        painter.Visit(part);
        return [.. painter.missing.OrderByDescending(key => key.Source is Picture ? key.WidthOrGlyph * key.HeightOrFontSize : 0)];
    }

    internal void Build(IReadOnlyList<Canvas> canvases)
    {
        quads.Clear();
        batches.Clear();
        textures.Clear();
        (IsMoving, alpha) = (false, 1);
        for (int i = 0; i < canvases.Count; i++)
        {
            canvas = canvases[i];
            (canvasScale, paintScale, middle) = (canvas.Scale, canvas.RasterScale, new Vector2(canvas.Width, canvas.Height) / 2);
            clip = new(0, 0, canvas.Width * canvas.Scale, canvas.Height * canvas.Scale);
            Visit(canvas);
        }
    }

    /// <summary>A rectangle of the element in its own pixels, with the edges on whole pixels of the screen while it rests.</summary>
    internal Rectangle Snap(Rectangle units) =>
        Rectangle.FromCorners(Snap(units.BottomLeft), Snap(units.BottomLeft + units.Size));

    internal Vector2 Snap(Vector2 point)
    {
        point *= Scale;
        return isOnPixels ? Vector2.Round(point + toScreen.Translation) - toScreen.Translation : point;
    }

    /// <summary>Lays a part of a texture over a rectangle of the element's own pixels.</summary>
    internal void AddQuad(Texture? texture, Rectangle place, Vector4 source, Colour colour, float sweep = 1)
    {
        if (texture is null || place.Width <= 0 || place.Height <= 0) return;
        var corner = Vector2.Transform(place.BottomLeft, toScreen);
        var across = Vector2.TransformNormal(new(place.Width, 0), toScreen);
        var up = Vector2.TransformNormal(new(0, place.Height), toScreen);
        if (IsHidden(corner, across, up)) return;
        int number = NumberInBatch(texture);
        batches[^1] = batches[^1] with { Count = batches[^1].Count + 1 };
        quads.Add(new(corner, across, up, source, clip, colour.AsVector with { W = colour.A * alpha }, sweep, number));
    }

    /// <summary>Begins another batch if the last one cannot take it.</summary>
    int NumberInBatch(Texture texture)
    {
        bool goesOn = batches.Count > 0 && IsOnePlane(batches[^1].Canvas);
        if (goesOn && textures.IndexOf(texture, batches[^1].FirstTexture) is >= 0 and var known) return known - batches[^1].FirstTexture;
        if (!goesOn || textures.Count - batches[^1].FirstTexture == TexturesPerBatch) batches.Add(new(quads.Count, 0, textures.Count, canvas));
        textures.Add(texture);
        return textures.Count - 1 - batches[^1].FirstTexture;
    }

    /// <summary>All canvases that fill the screen lie on one plane.</summary>
    bool IsOnePlane(Canvas other) => other == canvas || other is not WorldCanvas && canvas is not WorldCanvas;

    void Visit(UIObject element)
    {
        if (element.Alpha <= 0 && missing is null) return;
        var (outerAlpha, outerClip) = (alpha, clip);
        alpha *= element.Alpha;
        if (missing is not null || Enter(element))
        {
            if (missing is null) element.Draw(this); else element.DrawAllStates(this);
            if (element.ClipsChildren) ClipTo(element.Rectangle);
            for (int i = 0; i < element.Children.Count; i++)
                if (element.Children[i] is UIObject child && (child.Active || missing is not null)) Visit(child);
        }
        (alpha, clip) = (outerAlpha, outerClip);
    }

    /// <summary>False when the element is too small to be seen.</summary>
    bool Enter(UIObject element)
    {
        var place = element.GetCanvasTransform(canvas) * Matrix3x2.CreateTranslation(middle) * Matrix3x2.CreateScale(canvasScale);
        if (MathF.Abs(place.GetDeterminant()) < 0.0001f) return false;
        Scale = element.UpdateRasterScale(place, canvasScale, paintScale, out bool isResting);
        toScreen = Matrix3x2.CreateScale(1 / Scale) * place;
        isOnPixels = isResting && MathF.Abs(toScreen.M11 - 1) + MathF.Abs(toScreen.M22 - 1) + MathF.Abs(toScreen.M12) + MathF.Abs(toScreen.M21) < 0.0001f;
        IsMoving |= !isResting;
        return true;
    }

    /// <summary>Paints what is not there yet.</summary>
    AtlasRegion Find(in RasterKey key, Vector2 size = default)
    {
        if (Atlas.TryGet(key, out var known)) return known;
        if (missing is null) return Atlas.Add(key, RasterImage.Rasterize(key));
        missing.Add(key);
        return new(null, 0, 0, (int)size.X, (int)size.Y);
    }

    bool IsHidden(Vector2 corner, Vector2 across, Vector2 up)
    {
        var low = corner + Vector2.Min(across, default) + Vector2.Min(up, default);
        var high = corner + Vector2.Max(across, default) + Vector2.Max(up, default);
        return high.X <= clip.X || high.Y <= clip.Y || low.X >= clip.Z || low.Y >= clip.W;
    }

    void ClipTo(Rectangle units)
    {
        var (low, high) = (Vector2.Transform(units.BottomLeft * Scale, toScreen), Vector2.Transform((units.BottomLeft + units.Size) * Scale, toScreen));
        (low, high) = (Vector2.Min(low, high), Vector2.Max(low, high));
        clip = new(MathF.Max(clip.X, low.X), MathF.Max(clip.Y, low.Y), MathF.Min(clip.Z, high.X), MathF.Min(clip.W, high.Y));
    }
}
