using Engine;
using Framework;

namespace Game;

/// <summary>
/// Applies one of several alternatives to a look, picked by weight among those that are available. Content may write
/// just the list.
/// </summary>
public sealed class RandomEntryOf : VisStackModifier
{
    public WeightedStackModifier[] modifiers = [];

    public static implicit operator RandomEntryOf(WeightedStackModifier[] modifiers) => new() { modifiers = modifiers };

    public override void ApplyToStack(CharacterVisStack stack)
    {
        float total = modifiers.Where(choice => choice.modifier.Available(stack)).Sum(static choice => choice.weight);
        if (total.IsNearly(0)) return;

        float roll = stack.Random.NextFloat(0, total);
        foreach (var choice in modifiers)
        {
            if (!choice.modifier.Available(stack) || choice.weight <= 0) continue;

            roll -= choice.weight;
            if (roll > 0 && !roll.IsNearly(0)) continue;
            if (choice.modifier.TryApplyTo(stack)) return;

            Log.Warning($"Could not apply selected modifier! {string.Join(", ", stack.keyWords)} ({stack.template})");
        }
    }
}

/// <summary>
/// One alternative of a random choice in a look template. Content may write one of weight 1 as the name of a body
/// part, as a list of further alternatives, or as just the modifier.
/// </summary>
public sealed class WeightedStackModifier
{
    public DynamicFloat weightSource = 1;
    public CharacterVisualizationEntry modifier = new();

    public float weight => weightSource.GetPercentage(CharacterVisStack.CurrentDate);

    public static implicit operator WeightedStackModifier(BodyPart part) => new() { modifier = part };

    public static implicit operator WeightedStackModifier(WeightedStackModifier[] alternatives) =>
        new() { modifier = alternatives };

    public static implicit operator WeightedStackModifier(VisStackModifier modifier) => new() { modifier = modifier };
}
