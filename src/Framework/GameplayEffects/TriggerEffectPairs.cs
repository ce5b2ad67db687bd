using Engine;

namespace Framework;

/// <summary>One rule of a gameplay effect, which says when to do what.</summary>
public interface ITriggerEffectPair
{
    void Start(GameplayEffect gameplayEffect);

    /// <summary>Ends the rule. Also called for a rule that was never started.</summary>
    void Dispose(GameplayEffect gameplayEffect);

    /// <summary>Describes the rule in the current language. Returns false if there is nothing to tell.</summary>
    bool TryGetDescription(GameplayEffect gameplayEffect, out string text);

    IEnumerable<Effect> GetEffects();
}

/// <summary>A rule in which a mechanism decides when a list of effects starts, stops and is reset.</summary>
public sealed class TriggerEffectPair : ITriggerEffectPair
{
    public TriggerMechanism triggerMechanism = new WhileEquipped();
    [RequiredInContent] public Effect[] effects = [];

    public void Start(GameplayEffect gameplayEffect)
    {
        bool areStopped;
        triggerMechanism.source = gameplayEffect;
        triggerMechanism.Setup(StartEffects, StopEffects, ResetEffects);

        void StartEffects()
        {
            areStopped = false;
            foreach (var effect in effects)
            {
                if (SaveInitialization.IsRestoringRun) effect.Resume(gameplayEffect);
                else effect.Start(gameplayEffect);
            }

            // An effect may have ended this very pair, as by using up its item, before the later ones had started.
            if (areStopped) StopEffects();
        }

        void StopEffects()
        {
            areStopped = true;
            foreach (var effect in effects) effect.Stop(gameplayEffect);
        }

        void ResetEffects()
        {
            foreach (var effect in effects) effect.Reset(gameplayEffect);
        }
    }

    public void Dispose(GameplayEffect gameplayEffect) => triggerMechanism.Dispose();

    public bool TryGetDescription(GameplayEffect gameplayEffect, out string text)
    {
        triggerMechanism.source = gameplayEffect;
        var lines = effects.OfType<IDescribable>().Select(effect => Tidy(effect.GetDescription(gameplayEffect)));
        text = EffectGrammar.MechanismWithEffects(
            triggerMechanism.GetDescription(), lines, canStandAlone: triggerMechanism.hasCustomDescription);
        return text != "";
    }

    public IEnumerable<Effect> GetEffects() => effects;

    /// <summary>Removes the separators and double spaces that empty tokens leave in an effect's description.</summary>
    static string Tidy(string line) => line.TrimStart(' ', ':', '\u00A0').Replace("  ", " ");
}

/// <summary>A rule that runs another rule, and describes it, only while a condition holds.</summary>
public sealed class ConditionalTriggerEffectPair : ITriggerEffectPair
{
    public Conditional conditional = new();
    public required ITriggerEffectPair effectPair;

    bool isRunning;

    public void Start(GameplayEffect gameplayEffect) => conditional.Setup(holds => SetRunning(holds, gameplayEffect));

    public void Dispose(GameplayEffect gameplayEffect)
    {
        conditional.Dispose();
        SetRunning(false, gameplayEffect);
    }

    public bool TryGetDescription(GameplayEffect gameplayEffect, out string text)
    {
        text = "";
        return conditional.Evaluate() && effectPair.TryGetDescription(gameplayEffect, out text);
    }

    public IEnumerable<Effect> GetEffects() => effectPair.GetEffects();

    void SetRunning(bool shouldRun, GameplayEffect gameplayEffect)
    {
        if (shouldRun == isRunning) return;

        isRunning = shouldRun;
        if (shouldRun) effectPair.Start(gameplayEffect);
        else effectPair.Dispose(gameplayEffect);
    }
}

/// <summary>A rule that applies its effects once for each of something, such as a bonus per item of a family.</summary>
public sealed class BoostPropertyFor : ITriggerEffectPair
{
    /// <summary>The count by which the effects are multiplied. They follow it as it changes.</summary>
    public required DynamicInt forProvider;

    /// <summary>The "for each …" phrase that heads the description.</summary>
    public LocalizedString forDescription = "For_Description";

    public IMultipliableEffect[] boostPropertyEffect = [];

    SetupUpdatable<int>? count;

    public void Start(GameplayEffect gameplayEffect)
    {
        count ??= forProvider.Setup(ApplyOrUpdateEffect);
        foreach (var effect in GetEffects()) effect.Start(gameplayEffect);
    }

    public void Dispose(GameplayEffect gameplayEffect)
    {
        count?.Dispose();
        count = null;
        foreach (var effect in GetEffects()) effect.Stop(gameplayEffect);
    }

    public bool TryGetDescription(GameplayEffect gameplayEffect, out string text)
    {
        var lines = boostPropertyEffect.OfType<IDescribable>().Select(effect => effect.GetDescription(gameplayEffect));
        text = EffectGrammar.MechanismWithEffects(forDescription.GetPropertyClean(), lines);
        return text != "";
    }

    public IEnumerable<Effect> GetEffects() => boostPropertyEffect.OfType<Effect>();

    void ApplyOrUpdateEffect(int value)
    {
        foreach (var effect in boostPropertyEffect) effect.SetMultiplier(value);
    }
}
