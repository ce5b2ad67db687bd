namespace Framework;

/// <summary>
/// A condition that holds while a UI element, or a direct member of a group of them, has the focus. Without either, it
/// holds while the focus is outside of all groups.
/// </summary>
public sealed class IsNavigatableSelected(NavigatableBase? navigatable) : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => NavigatableElement.onNavigatableSelected += changed.IgnoreArgument,
            static changed => NavigatableElement.onNavigatableSelected -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date) => navigatable is NavigatableElement
        ? NavigatableBase.currentElement == navigatable
        : NavigatableBase.currentElement?.parent == navigatable;
}

/// <summary>
/// A condition that holds while a UI element or group can take the focus, whatever the groups around it say. It reports
/// no changes.
/// </summary>
public sealed class IsNavigatableNavigatable(NavigatableBase? navigatable) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => navigatable?.IsNavigatable == true;
}

/// <summary>
/// A condition that holds while a UI element or group, and every group around it, can take the focus. It reports no
/// changes.
/// </summary>
public sealed class IsNavigatableNavigatableInParent(NavigatableBase? navigatable) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => navigatable?.IsNavigatableInParent == true;
}
