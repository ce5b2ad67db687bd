using Engine;

namespace Game;

/// <summary>Things, houses and people. The base colour tints all their paints.</summary>
public class PainterlyObject : BasePainterlyObject
{
    public bool outlineColorIsBaseColor = true, overrideOutlineThickness;

    public PainterlyColorAttribute baseColor { get; } = new(BASE_COLOR, Grey);
    public PainterlyTextureAttribute baseTexture { get; } = new("_BaseTexture");
    public PainterlyFloatAttribute luminosityBoost { get; } = new("_LuminosityBoost", 0);

    /// <summary>Of the rim that a thing has if its line is more than a whole one.</summary>
    public PainterlyColorAttribute outlineColor { get; } = new(OUTLINE_COLOR, Colour.White);
    public PainterlyFloatAttribute outlineThickness { get; } = new("_OutlineThickness", OpaqueRenderer.DefaultOutlineThickness);

    protected override BasePainterlyAttribute[] Attributes => [baseColor, outlineColor, baseTexture, luminosityBoost, outlineThickness];

    protected override bool ShouldWrite(BasePainterlyAttribute attribute) => attribute != outlineThickness || overrideOutlineThickness;

    protected override void ApplyChangedProperties()
    {
        base.ApplyChangedProperties();
        if (outlineColorIsBaseColor) baseColor.ApplyAs(OUTLINE_COLOR, Applier);
    }
}

/// <summary>Its parts that sway do so more, or less.</summary>
public sealed class PainterlyObjectInTheWind : PainterlyObject
{
    public PainterlyFloatAttribute windStrength { get; } = new(WIND_STRENGTH_MODIFIER, 1);
    public PainterlyFloatAttribute softness { get; } = new(WIND_SOFTNESS, 0);

    protected override BasePainterlyAttribute[] Attributes => [windStrength, softness, .. base.Attributes];
}

/// <summary>Signs that stand in the world and can fade: sprites are seen through, card goes scrap by scrap.</summary>
public sealed class PainterlyUIObject : PainterlyObject
{
    public PainterlyFloatAttribute alpha { get; } = new("_Alpha", 1);

    protected override BasePainterlyAttribute[] Attributes => [alpha, .. base.Attributes];

    public float GetAlpha() => alpha.value;

    public PainterlyUIObject SetAlpha(float share)
    {
        alpha.value = share;
        return this;
    }
}

/// <summary>Its image in puddles lies deeper than that of others, by so many centimetres.</summary>
public sealed class ReflectedBasePainterly : PainterlyObject
{
    public const string Y_OFFSET = "_Y_Offset_Obj";

    public PainterlyFloatAttribute reflectionYOffset { get; } = new(Y_OFFSET, 0);

    protected override BasePainterlyAttribute[] Attributes => [reflectionYOffset, .. base.Attributes];
}

/// <summary>For what is painted with content/shaders/cloud.frag, which says what they all do.</summary>
public sealed class PainterlyCloudObject : BasePainterlyObject
{
    public PainterlyColorAttribute baseColor { get; } = new(BASE_COLOR, Grey);
    public PainterlyColorAttribute topColor { get; } = new("_TopColor", Colour.White);
    public PainterlyColorAttribute bottomColor { get; } = new("_BottomColor", new(0, 1, 1));
    public PainterlyFloatAttribute ambientLightFactor { get; } = new("_AmbientLightFactor", 0.5f);
    public PainterlyFloatAttribute offset { get; } = new("_Offset", 0);
    public PainterlyFloatAttribute speed { get; } = new("_Speed", 0.1f);
    public PainterlyFloatAttribute tile { get; } = new("_Tile", 0);
    public PainterlyVectorAttribute textureTiling { get; } = new("_Tiling");

    protected override BasePainterlyAttribute[] Attributes => [baseColor, topColor, bottomColor, offset, ambientLightFactor, speed, tile, textureTiling];
}

/// <summary>For the ground: where the rain stands on it, and how dark the rims of its puddles are.</summary>
public sealed class PainterlyPuddle : BasePainterlyObject
{
    public PainterlyColorAttribute puddleRimColor { get; } = new("_RimColor", Grey);
    public PainterlyTextureAttribute puddleShapeTexture { get; } = new("_ShapeTex");

    protected override BasePainterlyAttribute[] Attributes => [puddleRimColor, puddleShapeTexture];
}
