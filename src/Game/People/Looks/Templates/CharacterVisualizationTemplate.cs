using Engine;

namespace Game;

/// <summary>
/// An asset that describes how a character's look is generated: collections of modifiers, applied in order.
/// </summary>
public sealed class CharacterVisualizationTemplate : Asset, IVisStackModifier
{
    public CharacterVisCollection[] _collections = [];

    /// <summary>Generates a new random look for a kind of visitor.</summary>
    public CharacterVisStack GenerateVisStack(VisitorTemplate? template)
    {
        var stack = new CharacterVisStack { template = template };
        ApplyToStack(stack);
        return stack;
    }

    public void ApplyToStack(CharacterVisStack stack)
    {
        foreach (var collection in _collections) collection.TryApplyTo(stack);
    }
}

/// <summary>Base class of the steps of a look template, which are guarded by keywords and a condition.</summary>
public abstract class CharacterVisStep
{
    public IInclusionCondition includeCondition = new Always();

    /// <summary>The step is skipped if the look has any of these keywords; otherwise it adds them all.</summary>
    public string[] keywords = [];

    /// <summary>Returns whether the step would apply. A step blocked by a keyword draws no random number.</summary>
    public bool Available(CharacterVisStack stack) =>
        !stack.ContainsAnyKeywords(keywords) && includeCondition.ShouldAddToStack(stack);

    /// <summary>Applies the step to a look if it is available, and returns whether it was.</summary>
    public bool TryApplyTo(CharacterVisStack stack)
    {
        if (!Available(stack)) return false;

        stack.keyWords.AddRange(keywords);
        Apply(stack);
        return true;
    }

    protected abstract void Apply(CharacterVisStack stack);
}

/// <summary>A group of entries in a look template. Content may write an unguarded one as just the list.</summary>
public sealed class CharacterVisCollection : CharacterVisStep
{
    public CharacterVisualizationEntry[] entries = [];

    public static implicit operator CharacterVisCollection(CharacterVisualizationEntry[] entries) =>
        new() { entries = entries };

    protected override void Apply(CharacterVisStack stack)
    {
        foreach (var entry in entries) entry.TryApplyTo(stack);
    }
}

/// <summary>
/// One modifier in a look template. Content may write an unguarded entry as the name of a body part, as a list of
/// alternatives, or as just the modifier.
/// </summary>
public sealed class CharacterVisualizationEntry : CharacterVisStep
{
    public IVisStackModifier visStackModifier = new AddBodyPart();

    public static implicit operator CharacterVisualizationEntry(BodyPart part) => (AddBodyPart)part;

    public static implicit operator CharacterVisualizationEntry(WeightedStackModifier[] alternatives) =>
        (RandomEntryOf)alternatives;

    public static implicit operator CharacterVisualizationEntry(VisStackModifier modifier) =>
        new() { visStackModifier = modifier };

    protected override void Apply(CharacterVisStack stack) => visStackModifier.ApplyToStack(stack);
}
