using Engine;
using static Game.BasePainterlyObject;

namespace Game;

/// <summary>Adds to what a painterly object tells shaders.</summary>
public interface IPainterlyModifier
{
    void ApplyTo(IPainterlyApplier applier);
}

/// <summary>Has attributes of its own, which count while it is enabled.</summary>
public abstract class PainterlyModifierBase : Component, IPainterlyModifier
{
    /// <summary>Nothing stands for the one on the same object.</summary>
    public BasePainterlyObject? painter;

    BasePainterlyAttribute[] myAttributes = [];

    public virtual void ApplyTo(IPainterlyApplier applier)
    {
        foreach (var attribute in myAttributes) attribute.Apply(applier);
    }

    protected abstract BasePainterlyAttribute[] GetMyAttributes();

    protected override void OnEnabled()
    {
        myAttributes = GetMyAttributes();
        foreach (var attribute in myAttributes) attribute.onValueChanged += OnValueChanged;
        (painter ??= Object.Get<BasePainterlyObject>())?.RegisterModifier(this);
    }

    protected override void OnDisabled()
    {
        painter?.UnregisterModifier(this);
        foreach (var attribute in myAttributes) attribute.onValueChanged -= OnValueChanged;
    }

    void OnValueChanged() => painter?.MarkForUpdate();
}

/// <summary>Tints a thing in a colour that follows the game.</summary>
public class DynamicBaseColor : PainterlyModifierBase
{
    public DynamicColor dynamicColor = new Colour(0, 0, 1);
    public string target = BASE_COLOR;

    SetupUpdatable<Colour>? _setupColor;

    protected override BasePainterlyAttribute[] GetMyAttributes()
    {
        var attribute = new PainterlyColorAttribute(target, default) { active = true };
        _setupColor = dynamicColor.Setup(colour => attribute.color = colour);
        return [attribute];
    }

    protected override void OnDisabled()
    {
        _setupColor?.Dispose();
        base.OnDisabled();
    }
}

/// <summary>In the colour of a genre, as the player wants it.</summary>
public sealed class DynamicGenreBaseColor : DynamicBaseColor
{
    public DynamicGenreBaseColor(Genre genre) => dynamicColor = new GenreColor { genre = genre };
}

public sealed class WindContributionModifier : PainterlyModifierBase
{
    public PainterlyFloatAttribute windStrength { get; } = new(WIND_STRENGTH_MODIFIER, 1);
    public PainterlyFloatAttribute softness { get; } = new(WIND_SOFTNESS, 0);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [windStrength, softness];
}

public sealed class ReflectionOffsetPainterly : PainterlyModifierBase
{
    public PainterlyFloatAttribute reflectionYOffset { get; } = new(ReflectedBasePainterly.Y_OFFSET, 0);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [reflectionYOffset];
}

/// <summary>How far the snow on a thing minds its slopes, and the roofs above it: at 0 it lies on walls too, or indoors.</summary>
public sealed class TerrainContributionModifier : PainterlyModifierBase
{
    public PainterlyFloatAttribute _TerrainYDirectionContribution { get; } = new(nameof(_TerrainYDirectionContribution), 1);
    public PainterlyFloatAttribute _TerrainDepthContribution { get; } = new(nameof(_TerrainDepthContribution), 1);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [_TerrainDepthContribution, _TerrainYDirectionContribution];
}

/// <summary>Changes how a thing shelters what is below it, so that the ground has to be looked at again.</summary>
public abstract class RoofModifier : PainterlyModifierBase
{
    protected const string Y_OFFSET = "_YPositionOffsetDepthPass";

    public override void ApplyTo(IPainterlyApplier applier)
    {
        base.ApplyTo(applier);
        GroundDepthRenderer.SetDirty();
    }
}

/// <summary>As a roof it is higher, or fatter, by so many metres.</summary>
public sealed class DepthRenderingSettings : RoofModifier
{
    public PainterlyFloatAttribute yOffset { get; } = new(Y_OFFSET, 0);
    public PainterlyFloatAttribute inflation { get; } = new("_Inflation", 0);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [yOffset, inflation];
}

/// <summary>It is no roof at all.</summary>
public sealed class IgnoreInDepthMask : RoofModifier
{
    protected override BasePainterlyAttribute[] GetMyAttributes() => [new PainterlyFloatAttribute(Y_OFFSET, -500) { active = true }];
}

/// <summary>It leaks where a picture is dark.</summary>
public sealed class DepthMaskSetter : RoofModifier
{
    public Texture? overrideDepthTexture2D;

    protected override BasePainterlyAttribute[] GetMyAttributes() => [new PainterlyTextureAttribute("_DepthMaskTexture") { texture = overrideDepthTexture2D, active = true }];
}
