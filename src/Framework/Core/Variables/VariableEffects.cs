using System.ComponentModel.DataAnnotations;
using Engine;

namespace Framework;

/// <summary>An effect that sets or clears a flag of the run. Stopping it does the opposite.</summary>
public sealed class SetBool : LastingEffect, IStoppableEffect, IDescribable
{
    public required NumberVariable id;
    public bool value = true;
    public LocalizedString? description;

    public string GetDescription(GameplayEffect gameplayEffect) => description?.GetProperty() ?? "";

    public void RemoveEffect(GameplayEffect gameplayEffect) => GameState.SetBool(id.Key, !value);

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => GameState.SetBool(id.Key, value);
}

/// <summary>An effect that adds a fixed number to a variable of the run.</summary>
public sealed class AddToInt : LastingEffect
{
    public required NumberVariable id;
    public int addition = 1;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => GameState.AddToInt(id.Key, addition);
}

/// <summary>An effect that adds a number to a variable of the run, computed from the game's state.</summary>
public sealed class AddToIntDynamic : LastingEffect
{
    public required NumberVariable id;
    public DynamicInt addition = 1;

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        GameState.AddToInt(id.Key, addition.currentValue);
}

/// <summary>An effect that adds a fixed number to a variable of the run, and can set the variable back.</summary>
public sealed class AddToIntResetable : LastingEffect, IStoppableEffect, IResetableEffect
{
    public required NumberVariable id;
    public int addition = 1;

    /// <summary>The variable's value after a stop or a reset.</summary>
    public int resetTo;

    public bool resetOnStop = true, resetOnReset = true;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        if (resetOnStop) GameState.SetInt(id.Key, resetTo);
    }

    public void ResetEffect(GameplayEffect gameplayEffect)
    {
        if (resetOnReset) GameState.SetInt(id.Key, resetTo);
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => GameState.AddToInt(id.Key, addition);
}

/// <summary>
/// An effect that adds a number to a variable of the run, which the carrier's attributes raise: by default the rounded
/// product of their values.
/// </summary>
public sealed class AddToIntBoostable : LastingEffect, IDescribable
{
    public required NumberVariable id;

    /// <summary>Turns the product of the attributes' values into the number, and formats it for the player.</summary>
    public ValueGetter valueGetter = new NaturalNumberValue();

    /// <summary>The description, with the token "$Value".</summary>
    public LocalizedString? description;

    public string GetDescription(GameplayEffect gameplayEffect) => description?.GetModifiedProperty(
        new StaticReplacementPair("$Value", valueGetter.FormatValue(GetAddition(gameplayEffect)))) ?? "";

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        GameState.AddToInt(id.Key, GetAddition(gameplayEffect));

    int GetAddition(GameplayEffect gameplayEffect) =>
        (int)MathF.Round(valueGetter.GetValue(gameplayEffect.GetModifiers()));
}

/// <summary>An effect that keeps a variable of the run equal to a computed number until it is stopped.</summary>
public sealed class SetGameStateIntDynamic : Effect, IStoppableEffect
{
    public required DynamicInt intSource;
    public required NumberVariable propertyName;

    SetupUpdatable<int>? value;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        value?.Dispose();
        value = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        value ??= intSource.Setup(current => GameState.SetInt(propertyName.Key, current));
}

/// <summary>
/// An effect that sets a variable of the run to the next day on which a condition holds, counted from the calendar's
/// start.
/// </summary>
public sealed class ScheduleEventEffect : LastingEffect
{
    public Conditional scheduleCondition = new();

    /// <summary>How many days from today the search begins.</summary>
    [Range(0, int.MaxValue)] public int minLookahead;

    /// <summary>How many days are searched.</summary>
    [Range(0, int.MaxValue)] public int maxLookahead = 28;

    public required NumberVariable gameStateintName;

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        int firstDay = Date.Today.TotalDays + minLookahead;
        for (int day = firstDay; day < firstDay + maxLookahead; day++)
        {
            if (!scheduleCondition.EvaluateWithParameters(new(day))) continue;

            GameState.SetInt(gameStateintName.Key, day);
            return;
        }

        Log.Error($"Could not schedule {gameStateintName}");
    }
}
