namespace Framework;

/// <summary>Rules by which a focusable element or group moves the focus on its own while it is enabled.</summary>
public sealed class NavigatableController
{
    public List<ConditionNavigationBehaviourPair> conditionNavigationBehaviourPairs = [];

    /// <summary>Starts watching the conditions of all rules.</summary>
    /// <param name="data">The request that the rules' strategies are asked with.</param>
    public void Enable(NavigationEventData data)
    {
        foreach (var pair in conditionNavigationBehaviourPairs) pair.Setup(data);
    }

    public void Disable()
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
