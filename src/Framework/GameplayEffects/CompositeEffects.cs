namespace Framework;

/// <summary>An effect that starts, stops and resets several effects together.</summary>
public sealed class AndEffect : Effect, IStoppableEffect, IResetableEffect, IDescribable
{
    public Effect[] effects = [];

    public string GetDescription(GameplayEffect gameplayEffect) => string.Concat(
        effects.OfType<IDescribable>().Select(effect => effect.GetDescription(gameplayEffect) + "<br>"));

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        foreach (var effect in effects) effect.Stop(gameplayEffect);
    }

    public void ResetEffect(GameplayEffect gameplayEffect)
    {
        foreach (var effect in effects) effect.Reset(gameplayEffect);
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        foreach (var effect in effects) effect.Start(gameplayEffect);

        // One of them may have stopped this effect, as by using up its item, before the later ones had started.
        if (!isActive) RemoveEffect(gameplayEffect);
    }

    protected override void ResumeEffect(GameplayEffect gameplayEffect)
    {
        foreach (var effect in effects) effect.Resume(gameplayEffect);
    }
}

/// <summary>An effect that does what another one does, without a line in the tooltip.</summary>
public sealed class HiddenEffect : Effect, IStoppableEffect, IResetableEffect
{
    public required Effect effect;

    public void RemoveEffect(GameplayEffect gameplayEffect) => effect.Stop(gameplayEffect);
    public void ResetEffect(GameplayEffect gameplayEffect) => effect.Reset(gameplayEffect);

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => effect.Start(gameplayEffect);
    protected override void ResumeEffect(GameplayEffect gameplayEffect) => effect.Resume(gameplayEffect);
}

/// <summary>
/// An effect that starts one of two others, by whether a condition holds at that moment. It keeps to its choice until
/// it is started again.
/// </summary>
public sealed class ConditionalEffect : Effect, IStoppableEffect, IDescribable
{
    public Conditional condition = new();
    public Effect? ifEffect, elseEffect;

    Effect? current;

    Effect? Choice => condition.Evaluate() ? ifEffect : elseEffect;

    public string GetDescription(GameplayEffect gameplayEffect) =>
        ((current ?? Choice) as IDescribable)?.GetDescription(gameplayEffect) ?? "";

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        current?.Stop(gameplayEffect);
        current?.Reset(gameplayEffect);
        current = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        RemoveEffect(gameplayEffect);
        current = Choice;
        current?.Start(gameplayEffect);
    }

    protected override void ResumeEffect(GameplayEffect gameplayEffect)
    {
        current = Choice;
        current?.Resume(gameplayEffect);
    }
}

/// <summary>An effect that does nothing but add a text to the tooltip.</summary>
public sealed class CustomDescription : Effect, IDescribable
{
    public required LocalizedString _localizedString;

    public string GetDescription(GameplayEffect gameplayEffect) => _localizedString.GetProperty();

    protected override void ApplyEffect(GameplayEffect gameplayEffect) { }
}
