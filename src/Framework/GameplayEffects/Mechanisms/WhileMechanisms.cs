namespace Framework;

/// <summary>
/// Base class of the mechanisms whose effects last as long as their gameplay effect runs. The kinds differ only in how
/// they describe that.
/// </summary>
public abstract class ImmediateMechanism : TriggerMechanism
{
    protected sealed override void OnSetup() => StartEffects();
    protected sealed override void OnDispose() => StopEffects();
}

/// <summary>The mechanism for effects that last as long as a weather, a feast day or the like is active.</summary>
public sealed class Active : ImmediateMechanism
{
    protected override LocalizedString InitDefaultDescription() => "Mechanism_While_Active";
}

/// <summary>The mechanism for effects that last as long as their gameplay effect, with a text of its own.</summary>
public sealed class While : ImmediateMechanism
{
    public LocalizedString description = "Mechanism_While";

    protected override LocalizedString InitDefaultDescription() => description;
}

/// <summary>The mechanism for effects that last as long as their item stands in the shop.</summary>
public sealed class WhileInShop : ImmediateMechanism
{
    protected override LocalizedString InitDefaultDescription() => "Mechanism_In_Shop";
}

/// <summary>The mechanism for effects that last as long as their item stands in a slot.</summary>
public sealed class WhileEquipped : ImmediateMechanism
{
    protected override LocalizedString InitDefaultDescription() => "Mechanism_Equipped";
}

/// <summary>The mechanism for effects that last while a condition holds.</summary>
public sealed class WhileCondition : TriggerMechanism
{
    public Conditional condition = new();

    /// <summary>The condition in words, which completes "While …".</summary>
    public LocalizedString conditionDescription = "Empty";

    bool isRunning;

    protected override LocalizedString InitDefaultDescription() => "Mechanism_While";

    protected override BaseReplacementPair[] InitPairs() =>
        [new DynamicReplacementPair("$while", conditionDescription.GetProperty)];

    protected override void OnSetup() => condition.Setup(SetRunning);

    protected override void OnDispose()
    {
        condition.Dispose();
        SetRunning(false);
    }

    void SetRunning(bool shouldRun)
    {
        if (shouldRun == isRunning) return;

        isRunning = shouldRun;
        if (shouldRun) StartEffects();
        else StopEffects();
    }
}
