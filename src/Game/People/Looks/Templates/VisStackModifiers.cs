using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A step of a look template that writes one aspect of a character's look.</summary>
public interface IVisStackModifier
{
    void ApplyToStack(CharacterVisStack stack);
}

/// <summary>Base class of the look modifiers that content may write in place of a whole entry.</summary>
public abstract class VisStackModifier : IVisStackModifier
{
    public abstract void ApplyToStack(CharacterVisStack stack);
}

/// <summary>Adds a body part, such as a head or a coat, to a look. Content may write just the part's name.</summary>
public sealed class AddBodyPart : VisStackModifier
{
    public BodyPart? prefab;

    public static implicit operator AddBodyPart(BodyPart part) => new() { prefab = part };

    public override void ApplyToStack(CharacterVisStack stack)
    {
        if (prefab is not null) stack.bodyParts.Add(this);
    }
}

/// <summary>Gives a look a random height, as a factor of the normal one.</summary>
public sealed class SetHeight : VisStackModifier, IValidatable
{
    const float Smallest = 0.2f, Largest = 3;

    public Vector2 minMaxHeight = new(0.8f, 1.2f);

    public override void ApplyToStack(CharacterVisStack stack) =>
        stack.height = stack.Random.NextFloat(minMaxHeight.X, minMaxHeight.Y);

    void IValidatable.Validate()
    {
        if (minMaxHeight is not { X: >= Smallest and <= Largest, Y: >= Smallest and <= Largest })
            throw new ContentError("these are factors of the normal height, such as 0.9", $".{nameof(minMaxHeight)}");
    }
}

/// <summary>Gives a look a random weight multiplier.</summary>
public sealed class SetWeight : VisStackModifier
{
    public Vector2 weightRange = new(-1, 1);

    public override void ApplyToStack(CharacterVisStack stack) =>
        stack.weightMultiplier = stack.Random.NextFloat(weightRange.X, weightRange.Y);
}

/// <summary>Sets the size of the skeleton on which a look's animations play.</summary>
public sealed class SetAvatar : VisStackModifier
{
    public Avatar? avatar;

    public override void ApplyToStack(CharacterVisStack stack) => stack.avatar = avatar;
}

/// <summary>Sets the rig of a look: the bones to which other objects can be anchored.</summary>
public sealed class SetRig : VisStackModifier
{
    public Rig? rig;

    public override void ApplyToStack(CharacterVisStack stack) => stack.rig = rig;
}

/// <summary>Sets the animation clip with which a look walks.</summary>
public sealed class SetWalkAnimation : VisStackModifier
{
    public ClipName? animation;

    public override void ApplyToStack(CharacterVisStack stack) => stack.walkAnimation = animation?.Clip;
}

/// <summary>Sets the template of the scene object that is spawned for a look.</summary>
public sealed class SetVisitorPrefab : VisStackModifier
{
    public VisitorPrefab? visitorPrefab;

    public override void ApplyToStack(CharacterVisStack stack) => stack.visitorPrefab = visitorPrefab;
}

/// <summary>Sets the kind of visitor to whom a look belongs.</summary>
public sealed class SetVisitorTemplate : VisStackModifier
{
    public VisitorTemplate? visitorTemplate;

    public override void ApplyToStack(CharacterVisStack stack) => stack.template = visitorTemplate;
}

/// <summary>Adds the keywords that a look does not have yet.</summary>
public sealed class SetKeywords : VisStackModifier
{
    public string[] keywords = [];

    public override void ApplyToStack(CharacterVisStack stack)
    {
        foreach (string keyword in keywords)
        {
            if (!stack.ContainsKeyword(keyword)) stack.keyWords.Add(keyword);
        }
    }
}

/// <summary>Picks a look's skin and cheek colours at the same random index of two palettes.</summary>
public sealed class SetSkinColors : VisStackModifier
{
    public required ColorPaletteAsset primarySkinColor;
    public required ColorPaletteAsset secondarySkinColor;

    public override void ApplyToStack(CharacterVisStack stack)
    {
        int index = stack.Random.Next(Math.Min(primarySkinColor._colors.Length, secondarySkinColor._colors.Length));
        stack.primarySkin = primarySkinColor.GetColor(index);
        stack.secondarySkin = secondarySkinColor.GetColor(index);
    }
}

/// <summary>Picks a look's hair colour at random from a palette.</summary>
public sealed class SetHairPalette : VisStackModifier
{
    public required ColorPaletteAsset palette;

    public override void ApplyToStack(CharacterVisStack stack) =>
        stack.hair = palette.GetColor(stack.Random.Next(palette._colors.Length));
}

/// <summary>Restarts a look's random numbers from a fixed seed, so that the following choices never vary.</summary>
public sealed class SetSeed : VisStackModifier
{
    public int newSeed;

    public override void ApplyToStack(CharacterVisStack stack) => stack.seed = newSeed;
}

/// <summary>Restarts a look's random numbers from a changing seed, such as that of the day.</summary>
public sealed class SetSeedDynamic : VisStackModifier
{
    public int offset;
    public SeedProvider seedSource;

    public override void ApplyToStack(CharacterVisStack stack) => stack.seed = seedSource.GetSeed() + offset;
}

/// <summary>Applies another look template to the same look.</summary>
public sealed class ApplyTemplate : VisStackModifier
{
    [NoCycles] public required CharacterVisualizationTemplate template;

    public override void ApplyToStack(CharacterVisStack stack) => template.ApplyToStack(stack);
}
