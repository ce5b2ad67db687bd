using Engine;

namespace Framework;

/// <summary>
/// A component with rules by which the focusable element or group on its object moves the focus on its own.
/// </summary>
public sealed class NavigatableController : Component, IContentComponent
{
    public ConditionNavigationBehaviourPair[] conditionNavigationBehaviourPairs = [];

    protected override void OnEnabled()
    {
        var request = new NavigationEventData(Object.Get<NavigatableBase>());
        foreach (var pair in conditionNavigationBehaviourPairs) pair.Setup(request);
    }

    protected override void OnDisabled()
    {
        foreach (var pair in conditionNavigationBehaviourPairs) pair.Dispose();
    }
}

/// <summary>
/// A rule that moves the focus to what a navigation strategy picks whenever a condition is evaluated as true,
/// unless a pointer is in use.
/// </summary>
public sealed class ConditionNavigationBehaviourPair
{
    public required Conditional condition;
    public NavigationBehavior? navigationBehavior;

    /// <summary>Called after the rule has acted, whether or not its strategy picked anything.</summary>
    public Action? onTriggered;

    NavigationEventData _navigationEventData;

    /// <summary>Starts watching the condition, and acts at once if it holds.</summary>
    /// <param name="data">The request that the strategy is asked with.</param>
    public void Setup(NavigationEventData data)
    {
        _navigationEventData = data;
        condition.onEvaluated += OnConditionEvaluated;
        condition.Setup();
    }

    public void Dispose()
    {
        condition.Dispose();
        condition.onEvaluated -= OnConditionEvaluated;
    }

    public void ExecuteNavigationBehavior()
    {
        if (ControllerManager.IsUsingPointer) return;

        _navigationEventData.origin?.Navigate(navigationBehavior);
        onTriggered?.Invoke();
    }

    void OnConditionEvaluated(bool holds)
    {
        if (holds) ExecuteNavigationBehavior();
    }
}
