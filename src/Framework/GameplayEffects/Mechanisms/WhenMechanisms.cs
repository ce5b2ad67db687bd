using Engine;

namespace Framework;

/// <summary>The mechanism that starts its effects at every firing of a trigger, and never stops them.</summary>
public sealed class When : TriggerMechanism
{
    public required TriggerCondition when;

    protected override LocalizedString InitDefaultDescription() => "Mechanism_When";

    protected override BaseReplacementPair[] InitPairs() =>
        [new DynamicReplacementPair("$when", when.GetDescription)];

    protected override void OnSetup() => when.Setup(StartEffects);
    protected override void OnDispose() => when.Dispose();
}

/// <summary>
/// The mechanism that rolls dice at every firing of a trigger and starts its effects if they are in luck. It never
/// stops them.
/// </summary>
public sealed class WhenWithChance : TriggerMechanism, IValidatable
{
    public required TriggerCondition when;

    /// <summary>The chance from 0 to 1 that a firing starts the effects.</summary>
    public DynamicFloat baseChance = 0.5f;

    /// <summary>Whether the attributes of the gameplay effect multiply the chance.</summary>
    public bool isBoosted = true;

    protected override LocalizedString InitDefaultDescription() => "Mechanism_When_Chance";

    protected override BaseReplacementPair[] InitPairs() =>
    [
        new DynamicReplacementPair("$when", when.GetDescription),
        new DynamicReplacementPair("$chance", () => GetChance().ToString("P0", LocalizationManager.cultureInfo)),
    ];

    /// <summary>Returns the chance that a firing starts the effects today. It may exceed 1.</summary>
    public float GetChance() => baseChance.currentValue * (isBoosted ? source?.GetModifiers() ?? 1 : 1);

    void IValidatable.Validate()
    {
        if (baseChance is not ConstantDynamicFloat { value: < 0 or > 1 } chance) return;

        string problem = FormattableString.Invariant($"{chance.value} is not from 0 to 1");
        throw new ContentError(problem, $".{nameof(baseChance)}");
    }

    protected override void OnSetup() => when.Setup(StartWithLuck);
    protected override void OnDispose() => when.Dispose();

    void StartWithLuck()
    {
        if (Rng.Source.NextSingle() < GetChance()) StartEffects();
    }
}

/// <summary>The mechanism that starts its effects at one trigger and stops them at another, again and again.</summary>
public sealed class OnOff : TriggerMechanism
{
    public required TriggerCondition on, off;

    protected override LocalizedString InitDefaultDescription() => "Mechanism_On_Off";

    protected override BaseReplacementPair[] InitPairs() =>
        [new DynamicReplacementPair("$on", on.GetDescription), new DynamicReplacementPair("$off", off.GetDescription)];

    protected override void OnSetup() => on.Setup(StartEffects, WaitForOff, on.Dispose);

    /// <summary>Stops waiting for either trigger. Effects that are on stay on.</summary>
    protected override void OnDispose()
    {
        on.Dispose();
        off.Dispose();
    }

    void WaitForOff()
    {
        // The effects may have ended the mechanism.
        if (IsSetup) off.Setup(StopEffects, WaitForOn, off.Dispose);
    }

    void WaitForOn()
    {
        if (IsSetup) OnSetup();
    }
}

/// <summary>
/// The mechanism that starts its effects at every firing of one trigger, resets them at every firing of another, and
/// stops them when it ends.
/// </summary>
public sealed class WhenReset : TriggerMechanism
{
    public required TriggerCondition when, reset;

    protected override LocalizedString InitDefaultDescription() => "Mechanism_When_Reset";

    protected override BaseReplacementPair[] InitPairs() =>
        [new DynamicReplacementPair("$when", when.GetDescription)];

    protected override void OnSetup()
    {
        when.Setup(StartEffects);
        reset.Setup(ResetEffects);
    }

    protected override void OnDispose()
    {
        reset.Dispose();
        when.Dispose();
        StopEffects();
    }
}
