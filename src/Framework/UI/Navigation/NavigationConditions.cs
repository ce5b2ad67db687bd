namespace Framework;

/// <summary>
/// A condition that holds while a UI element, or a direct member of a group of them, has the focus. Without either, it
/// holds while the focus is outside of all groups.
/// </summary>
public sealed class IsNavigatableSelected : Condition
{
    public NavigatableReference? navigatable;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => NavigatableElement.onNavigatableSelected += changed.IgnoreArgument,
            static changed => NavigatableElement.onNavigatableSelected -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date)
    {
        var wanted = navigatable?.Find();
        if (wanted is null && navigatable is not null) return false;

        var focus = NavigatableBase.currentElement;
        return wanted is NavigatableElement ? focus == wanted : focus?.parent == wanted;
    }
}

/// <summary>
/// A condition that holds while a UI element or group can take the focus, whatever the groups around it say. It reports
/// no changes.
/// </summary>
public sealed class IsNavigatableNavigatable : Condition
{
    public required NavigatableReference navigatable;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => navigatable.Find()?.IsNavigatable == true;
}

/// <summary>
/// A condition that holds while a UI element or group, and every group around it, can take the focus. It reports no
/// changes.
/// </summary>
public sealed class IsNavigatableNavigatableInParent : Condition
{
    public required NavigatableReference navigatable;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => navigatable.Find()?.IsNavigatableInParent == true;
}
