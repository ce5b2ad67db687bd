using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the components that colour slots of a body part's model.</summary>
public abstract class PainterlyCharacterPart(params string[] defaultSlots) : CharacterPart
{
    /// <summary>The slots of the part's model that get the colour.</summary>
    public string[] slots = defaultSlots;

    public HSLOffset hslOffset = new();

    public sealed override bool MayBeBatched => true;

    /// <summary>Every slot that the component may colour, which the part's model must have.</summary>
    public virtual IEnumerable<string> AllSlots => slots;

    public override void Init(CharacterVisualization visualization, BodyPartInstance part) =>
        ApplyTo(visualization, part);

    /// <summary>
    /// Colours a part of a character. This keeps no state, so a prototype can do it for a batched part.
    /// </summary>
    public abstract void ApplyTo(CharacterVisualization visualization, BodyPartInstance part);

    /// <summary>Gives slots of a part a colour, shifted by the offset. Null stands for the component's slots.</summary>
    protected void ApplyColor(BodyPartInstance part, Colour colour, string[]? targets = null)
    {
        foreach (string slot in targets ?? slots) part.Colours[slot] = hslOffset.Adjust(colour);
    }
}

/// <summary>Colours a body part with the look's skin colour.</summary>
public sealed class PrimarySkinBodyPart() : PainterlyCharacterPart("skin")
{
    public override void ApplyTo(CharacterVisualization visualization, BodyPartInstance part) =>
        ApplyColor(part, visualization.Stack.primarySkin);
}

/// <summary>Colours a body part with the look's second skin colour, that of the cheeks.</summary>
public sealed class SecondarySkinBodyPart() : PainterlyCharacterPart("cheek")
{
    public override void ApplyTo(CharacterVisualization visualization, BodyPartInstance part) =>
        ApplyColor(part, visualization.Stack.secondarySkin);
}

/// <summary>Colours a body part with the look's hair colour.</summary>
public sealed class HairBodyPart() : PainterlyCharacterPart("hair")
{
    public override void ApplyTo(CharacterVisualization visualization, BodyPartInstance part) =>
        ApplyColor(part, visualization.Stack.hair);
}

/// <summary>Colours a body part with a fixed colour.</summary>
public sealed class BodyPartColor : PainterlyCharacterPart
{
    public Colour color = Colour.White;

    public override void ApplyTo(CharacterVisualization visualization, BodyPartInstance part) =>
        ApplyColor(part, color);
}

/// <summary>Colours a body part with a random colour of a palette, and its trimmings with the matching one.</summary>
public sealed class RandomPaletteBodyPartColor : PainterlyCharacterPart
{
    public required ColorPaletteAsset colorPalette;

    /// <summary>An optional palette whose colour at the same index goes to the <see cref="accentSlots"/>.</summary>
    public ColorPaletteAsset? accentPalette;

    public string[] accentSlots = ["trim"];

    public override IEnumerable<string> AllSlots => accentPalette is null ? slots : [.. slots, .. accentSlots];

    public override void ApplyTo(CharacterVisualization visualization, BodyPartInstance part)
    {
        int index = visualization.Stack.Random.Next(colorPalette._colors.Length);
        ApplyColor(part, colorPalette.GetColor(index));
        if (accentPalette is not null)
            ApplyColor(part, accentPalette.GetColor(index % accentPalette._colors.Length), accentSlots);
    }
}

/// <summary>
/// Colours a body part with the colour of one of the visitor's two favourite genres. A part with a scene object of its
/// own follows the player's colour setting; a batched one keeps its first colour.
/// </summary>
public sealed class GenreCharacterPart : PainterlyCharacterPart
{
    public bool isPrimary = true;

    SettingID setting;
    Action? recolour;

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        if (FindSetting(visualization) is not { } found) return;

        ApplyTo(visualization, part);
        setting = found;
        recolour = () =>
        {
            ApplyTo(visualization, part);
            visualization.RebuildMesh();
        };
        setting.Subscribe(recolour);
    }

    public override void ApplyTo(CharacterVisualization visualization, BodyPartInstance part)
    {
        if (FindSetting(visualization) is { } id && id.TryGetValue(out Colour colour)) ApplyColor(part, colour);
    }

    protected override void OnDestroyed()
    {
        if (recolour is not null) setting.Unsubscribe(recolour);
    }

    SettingID? FindSetting(CharacterVisualization visualization)
    {
        if (visualization.Stack.template is not { } template) return null;

        var id = (isPrimary ? template.preference01 : template.preference02).ToSettingID();
        return id.GetBehavior<ColorSettingValue>() is null ? null : id;
    }
}
