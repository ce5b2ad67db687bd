using Engine;

namespace Game;

/// <summary>An asset that lists the sprites of light that a kind of lamp throws onto the view at night.</summary>
public sealed class CookieSourceConfig : Asset
{
    public CookieElementConfig[] _elements = [];

    /// <summary>The colour of the lamp's light, which tints all its sprites.</summary>
    public Colour lightColor = Colour.White;

    /// <summary>A factor on the lamp's intensity.</summary>
    public float intensityMultiplier = 1;

    /// <summary>The lamp's intensity by its depth in the view in metres, or null to shine at any distance.</summary>
    public Curve? intensityOverDistance = new([1, 1], [50, 0]);

    /// <summary>
    /// The lamp's intensity by the angle between the directions of lamp and camera, from 0 if they are the same to 1 if
    /// they are opposite. Null lets the lamp shine all around.
    /// </summary>
    public Curve? intensityOverViewVector;

    /// <summary>Creates the sprites of one lamp.</summary>
    internal CookieElement[] GenerateCookieElements() =>
        Array.ConvertAll(_elements, static element => new CookieElement(element));
}

/// <summary>One sprite of light that a lamp throws onto the view. The curves go by the lamp's intensity.</summary>
public sealed class CookieElementConfig
{
    const int TextureHeight = 256;              // pixels

    public required Picture sprite;

    /// <summary>The height of the sprite in metres, as seen from a distance of one metre.</summary>
    public float size = 0.2f;

    /// <summary>
    /// How far the sprite lies from the lamp towards the middle of the view, as a fraction of the view's size.
    /// </summary>
    public float offset;

    /// <summary>The sprite's tint, whose opacity is the strength of the light.</summary>
    public Gradient colorGradient = new Dictionary<float, Colour>();
    public Curve sizeOverStrength = new([0, 1], [1, 1]);
    public Curve distanceMultiplierOverIntensity = new([0, 1], [1, 0]);

    /// <summary>The roll of the sprite in degrees.</summary>
    public Curve rotationOverIntensity = new([0, 0], [1, 0]);

    /// <summary>The rasterized sprite, which all lamps share, or null without a window.</summary>
    internal Texture? Texture => Window.IsOpen ? field ??= new(sprite, TextureHeight) : null;
}
