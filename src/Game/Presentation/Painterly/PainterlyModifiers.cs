using Engine;
using Framework;
using static Game.BasePainterlyObject;

namespace Game;

/// <summary>
/// Supplies extra shader uniform overrides for an object, which are written after the object's own and so win.
/// </summary>
public interface IPainterlyModifier
{
    void ApplyTo(IPainterlyApplier applier);
}

/// <summary>
/// Base class of components that add extra shader uniform overrides to an object while they are enabled.
/// </summary>
public abstract class PainterlyModifierBase : Component, IPainterlyModifier, IContentComponent
{
    /// <summary>The component that receives these extra shader uniform overrides.</summary>
    public required BasePainterlyObject painter;

    BasePainterlyAttribute[] myAttributes = [];

    public virtual void ApplyTo(IPainterlyApplier applier)
    {
        foreach (var attribute in myAttributes) attribute.Apply(applier);
    }

    /// <summary>
    /// Returns the shader uniform overrides that this component adds. Called each time the component is enabled.
    /// </summary>
    protected abstract BasePainterlyAttribute[] GetMyAttributes();

    protected override void OnEnabled()
    {
        myAttributes = GetMyAttributes();
        foreach (var attribute in myAttributes) attribute.onValueChanged += OnValueChanged;

        painter.RegisterModifier(this);
    }

    protected override void OnDisabled()
    {
        painter.UnregisterModifier(this);
        foreach (var attribute in myAttributes) attribute.onValueChanged -= OnValueChanged;
    }

    void OnValueChanged() => painter.MarkForUpdate();
}

/// <summary>A component that tints a 3D object with a colour that depends on the game state.</summary>
public class DynamicBaseColor : PainterlyModifierBase
{
    public DynamicColor dynamicColor = new Colour(0, 0, 1);

    /// <summary>The name of the shader uniform that receives the dynamic colour.</summary>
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

/// <summary>A component that tints a 3D object with a book genre's colour from the player's settings.</summary>
public sealed class DynamicGenreBaseColor : DynamicBaseColor
{
    public required Genre genre { get; set => dynamicColor = new GenreColor { genre = field = value }; }
}

/// <summary>A component that changes how far the swaying parts of a 3D object move in the wind.</summary>
public sealed class WindContributionModifier : PainterlyModifierBase
{
    public readonly PainterlyFloatAttribute windStrength = new(WIND_STRENGTH_MODIFIER, 1);
    public readonly PainterlyFloatAttribute softness = new(WIND_SOFTNESS, 0);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [windStrength, softness];
}

/// <summary>A component that changes the pattern of a cloud, and how fast it drifts.</summary>
public sealed class CloudModifier : PainterlyModifierBase
{
    public readonly PainterlyFloatAttribute offset = new(OFFSET, 0);
    public readonly PainterlyFloatAttribute speed = new(SPEED, 0.1f);
    public readonly PainterlyFloatAttribute ambientLightFactor = new(AMBIENT_LIGHT_FACTOR, 0.5f);
    public readonly PainterlyVectorAttribute textureTiling = new(TILING);

    protected override BasePainterlyAttribute[] GetMyAttributes() =>
        [offset, speed, ambientLightFactor, textureTiling];
}

/// <summary>A component that gives the puddles on the ground of a place another shape and rim.</summary>
public sealed class PuddleModifier : PainterlyModifierBase
{
    public readonly PainterlyColorAttribute puddleRimColor = new(PainterlyPuddle.RIM_COLOR, Colour.White);
    public readonly PainterlyTextureAttribute puddleShapeTexture = new(PainterlyPuddle.SHAPE_TEXTURE);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [puddleRimColor, puddleShapeTexture];
}

/// <summary>A component that lowers a 3D object's reflection in puddles, by a distance in centimetres.</summary>
public sealed class ReflectionOffsetPainterly : PainterlyModifierBase
{
    public readonly PainterlyFloatAttribute reflectionYOffset = new(ReflectedBasePainterly.Y_OFFSET, 0);

    protected override BasePainterlyAttribute[] GetMyAttributes() => [reflectionYOffset];
}

/// <summary>A component that controls how slopes and roofs limit the snow and rain on a 3D object.</summary>
public sealed class TerrainContributionModifier : PainterlyModifierBase
{
    /// <summary>How much the slope of a surface limits snow: at 0, snow covers walls too.</summary>
    public readonly PainterlyFloatAttribute _TerrainYDirectionContribution =
        new(nameof(_TerrainYDirectionContribution), 1);

    /// <summary>How much roofs keep snow and rain off an object: at 0, snow lies indoors too.</summary>
    public readonly PainterlyFloatAttribute _TerrainDepthContribution = new(nameof(_TerrainDepthContribution), 1);

    protected override BasePainterlyAttribute[] GetMyAttributes() =>
        [_TerrainDepthContribution, _TerrainYDirectionContribution];
}
