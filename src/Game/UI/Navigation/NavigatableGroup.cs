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

    /// <summary>The group that the focus entered last.</summary>
    public static NavigatableGroup? CurrentNavigatableGroup { get; set; }

    /// <summary>Where the focus was when it entered: what going back leads to.</summary>
    public NavigatableElement? LastElementOutsideOfGroup { get; private set; }
    public NavigatableGroup? PreviousNavigatableGroup { get; private set; }

    public override bool IsSelected => CurrentNavigatableGroup == this;

    /// <summary>In the order of the tree.</summary>
    public override IReadOnlyList<NavigatableElement> GetNavigatables() => Object.GetAll<NavigatableElement>(activeOnly: true);
    public override ViewportRect GetViewportRect() => viewportRectProvider is { } element ? ViewportRect.FromUI(element) : ViewportRect.Default;

    /// <summary>Unless its behaviour says otherwise, a group goes on where it was left.</summary>
    public override void SetSelected() =>
        (selectBehaviour is null ? LastOrDefaultOrFirst() : selectBehaviour.GetNextNavigatable(new(this)))?.SetSelected();

    public NavigatableElement? Default(bool ignoreNavigability = false) => Usable(defaultElement, ignoreNavigability);
    public NavigatableElement? Last(bool ignoreNavigability = false) => Usable(lastElement, ignoreNavigability);
    public NavigatableElement? GetFirst() => GetNavigatables().FirstOrDefault(static element => element.IsNavigatableInParent);
    public NavigatableElement? LastOrDefaultOrFirst() => Last() ?? Default() ?? GetFirst();
    public void ResetLast() => lastElement = null;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        availableGroups.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        availableGroups.Remove(this);
        if (resetLastOnDisable) ResetLast();
    }

    internal void OnMemberSelected()
    {
        if (previousElement.Alive?.IsIn(this) != true)
        {
            (LastElementOutsideOfGroup, PreviousNavigatableGroup) = (previousElement, previousElement.Alive?.parent);
            CurrentNavigatableGroup = this;
            onSelected?.Invoke();
            Object.Tell<ISelectHandler>(static handler => handler.OnSelect(null));
        }
        lastElement = currentElement;
        parent?.OnMemberSelected();
    }

    internal void OnMemberDeselected()
    {
        if (nextElement?.IsIn(this) != true)
        {
            onDeselected?.Invoke();
            Object.Tell<ISelectHandler>(static handler => handler.OnDeselect(null));
        }
        parent?.OnMemberDeselected();
    }

    static NavigatableElement? Usable(NavigatableElement? element, bool ignoreNavigability) =>
        element.Exists() && (ignoreNavigability || element.IsNavigatableInParent) ? element : null;
}
