using Engine;

namespace Game;

/// <summary>
/// Everything navigatable below an object. A group never has the focus itself: it hands it to a member, remembers which had it
/// last and where it came from, and may decide all moves inside.
/// </summary>
public sealed class NavigatableGroup : NavigatableBase
{
    public NavigatableElement? defaultElement;
    public bool resetLastOnDisable;

    NavigatableElement? lastElement;

    /// <summary>Where the focus was before it came into the group: what going back leads to.</summary>
    public NavigatableElement? LastElementOutsideOfGroup { get; private set; }
    public NavigatableGroup? PreviousNavigatableGroup { get; private set; }

    /// <summary>All that are switched on, in the order of the tree.</summary>
    public IReadOnlyList<NavigatableElement> GetNavigatables() => Object.GetAll<NavigatableElement>(activeOnly: true);

    public NavigatableElement? GetFirst() => GetNavigatables().FirstOrDefault(static element => element.IsNavigatableInParent);
    public NavigatableElement? LastOrDefaultOrFirst() => Usable(lastElement) ?? Usable(defaultElement) ?? GetFirst();

    /// <summary>Unless its behaviour says otherwise, a group goes on where it was left.</summary>
    public override void SetSelected() =>
        (selectBehaviour is null ? LastOrDefaultOrFirst() : selectBehaviour.GetNextNavigatable(new(this)))?.SetSelected();

    protected override void OnDisabled()
    {
        if (Selected) LoseFocus();
        base.OnDisabled();
        if (resetLastOnDisable) lastElement = null;
    }

    internal void OnMemberSelected()
    {
        var before = previousElement.Alive;
        if (before?.IsInGroup(this) != true) (LastElementOutsideOfGroup, PreviousNavigatableGroup) = (before, before?.parent);
        lastElement = currentElement;
        if (!Selected)
        {
            Selected = true;
            onSelected?.Invoke();
            Object.Dispatch<ISelectHandler>(static handler => handler.OnSelect(null));
        }
        parent?.OnMemberSelected();
    }

    internal void OnMemberDeselected()
    {
        if (Selected && nextElement?.IsInGroup(this) != true) LoseFocus();
        parent?.OnMemberDeselected();
    }

    void LoseFocus()
    {
        Selected = false;
        onDeselected?.Invoke();
        Object.Dispatch<ISelectHandler>(static handler => handler.OnDeselect(null));
    }

    static NavigatableElement? Usable(NavigatableElement? element) => element.Alive is { IsNavigatableInParent: true } ? element : null;
}
