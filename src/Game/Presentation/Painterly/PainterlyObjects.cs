using Engine;

namespace Game;

/// <summary>
/// Overrides shader values for one prop, building or character: tint, texture, brightness and outline. The base colour
/// multiplies all of the object's own colours.
/// </summary>
public class PainterlyObject : BasePainterlyObject, IContentComponent
{
    /// <summary>Whether the object's outline takes the base colour instead of its own colour.</summary>
    public bool outlineColorIsBaseColor = true;

    /// <summary>Whether the object's outline thickness attribute is written to the shader.</summary>
    public bool overrideOutlineThickness;

    public readonly PainterlyColorAttribute baseColor = new(BASE_COLOR, Grey);
    public readonly PainterlyTextureAttribute baseTexture = new(BASE_TEXTURE);
    public readonly PainterlyFloatAttribute luminosityBoost = new(LUMINOSITY_BOOST, 0);

    /// <summary>The colour of the rim around an object whose outline is thicker than the default.</summary>
    public readonly PainterlyColorAttribute outlineColor = new(OUTLINE_COLOR, Colour.White);

    /// <summary>
    /// The thickness of an object's drawn outline: 0 is none, 0.1 the normal ink line, more adds a coloured rim.
    /// </summary>
    public readonly PainterlyFloatAttribute outlineThickness =
        new(OUTLINE_THICKNESS, OpaqueRenderer.DefaultOutlineThickness);

    protected override BasePainterlyAttribute[] Attributes =>
        [baseColor, outlineColor, baseTexture, luminosityBoost, outlineThickness];

    protected override bool ShouldWrite(BasePainterlyAttribute attribute) =>
        attribute != outlineThickness || overrideOutlineThickness;

    protected override void ApplyChangedProperties()
    {
        base.ApplyChangedProperties();
        if (outlineColorIsBaseColor) baseColor.ApplyAs(OUTLINE_COLOR, Applier);
    }
}

/// <summary>Per-object shader overrides that also control how far the object sways in the wind.</summary>
public sealed class PainterlyObjectInTheWind : PainterlyObject
{
    public readonly PainterlyFloatAttribute windStrength = new(WIND_STRENGTH_MODIFIER, 1);
    public readonly PainterlyFloatAttribute softness = new(WIND_SOFTNESS, 0);

    protected override BasePainterlyAttribute[] Attributes => [windStrength, softness, .. base.Attributes];
}

/// <summary>
/// Per-object shader overrides for world-space signs that fade out. Sprites fade by alpha blending, and opaque meshes
/// dissolve.
/// </summary>
public sealed class PainterlyUIObject : PainterlyObject
{
    public readonly PainterlyFloatAttribute alpha = new(ALPHA, 1);

    protected override BasePainterlyAttribute[] Attributes => [alpha, .. base.Attributes];

    public float GetAlpha() => alpha.value;

    public PainterlyUIObject SetAlpha(float opacity)
    {
        alpha.value = opacity;
        alpha.active = true;
        return this;
    }
}

/// <summary>
/// Per-object shader overrides that also lower the object's reflection in puddles, by a distance in centimetres.
/// </summary>
public sealed class ReflectedBasePainterly : PainterlyObject
{
    public const string Y_OFFSET = "_Y_Offset_Obj";

    public readonly PainterlyFloatAttribute reflectionYOffset = new(Y_OFFSET, 0);

    protected override BasePainterlyAttribute[] Attributes => [reflectionYOffset, .. base.Attributes];
}

/// <summary>
/// Per-object shader overrides for a cloud. The uniforms are explained in <c>content/shaders/cloud.frag</c>.
/// </summary>
public sealed class PainterlyCloudObject : BasePainterlyObject
{
    public readonly PainterlyColorAttribute baseColor = new(BASE_COLOR, Grey);
    public readonly PainterlyColorAttribute topColor = new(TOP_COLOR, Colour.White);
    public readonly PainterlyColorAttribute bottomColor = new(BOTTOM_COLOR, new(0, 1, 1));
    public readonly PainterlyFloatAttribute ambientLightFactor = new(AMBIENT_LIGHT_FACTOR, 0.5f);
    public readonly PainterlyFloatAttribute offset = new(OFFSET, 0);
    public readonly PainterlyFloatAttribute speed = new(SPEED, 0.1f);
    public readonly PainterlyFloatAttribute tile = new(TILE_INDEX, 0);
    public readonly PainterlyVectorAttribute textureTiling = new(TILING);

    protected override BasePainterlyAttribute[] Attributes =>
        [baseColor, topColor, bottomColor, offset, ambientLightFactor, speed, tile, textureTiling];
}

/// <summary>Shader overrides for the ground that set the shape of rain puddles and their rim colour.</summary>
public sealed class PainterlyPuddle : BasePainterlyObject
{
    public const string RIM_COLOR = "_RimColor", SHAPE_TEXTURE = "_ShapeTex";

    public readonly PainterlyColorAttribute puddleRimColor = new(RIM_COLOR, Grey);
    public readonly PainterlyTextureAttribute puddleShapeTexture = new(SHAPE_TEXTURE);

    protected override BasePainterlyAttribute[] Attributes => [puddleRimColor, puddleShapeTexture];
}
