namespace Engine;

/// <summary>A picture in the world: one metre high, standing on its object, as large as that is scaled.</summary>
public sealed class SpriteRenderer : TransparentRenderer
{
    public Colour Colour = Colour.White;

    /// <summary>Turns to whoever looks at it.</summary>
    public bool FacesCamera;

    public override Bounds Bounds => new Bounds(new(-Width / 2, 0, FacesCamera ? -Width / 2 : 0), new(Width / 2, 1, FacesCamera ? Width / 2 : 0)).Transform(Object.LocalToWorld);

    float Width => Texture is null ? 1 : Texture.Width / (float)Texture.Height;

    private protected override void AddQuads(List<WorldQuad> pieces, Camera camera)
    {
        var place = Object.LocalToWorld;
        var across = FacesCamera ? camera.Object.Right * place.Size : new(place.M11, place.M12, place.M13);
        var up = FacesCamera ? camera.Object.Up * place.Size : new(place.M21, place.M22, place.M23);
        pieces.Add(new(place.Translation - across * Width / 2, across * Width, up, WorldQuad.FullUvRect, Colour));
    }
}
