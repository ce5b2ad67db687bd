using Engine;

namespace Framework;

/// <summary>
/// Groups the focusable elements below its object. A group never has the focus itself: it remembers its last focused
/// member and where the focus came from, and handles moves and the cancel button for all members.
/// </summary>
public class NavigatableGroup : NavigatableBase
{
    /// <summary>The UI element to focus when its navigation group remembers no last focused member.</summary>
    public NavigatableElement? defaultElement;

    /// <summary>
    /// Whether a group of focusable UI elements forgets its last focused member when the group is disabled.
    /// </summary>
    public bool resetLastOnDisable;

    NavigatableElement? lastElement;
    bool wasInterrupted;        // the group lost the focus because a modal layer opened over it

    /// <summary>The navigation group on the object of the top modal layer, or null if there is none.</summary>
    public static NavigatableGroup? OfTopModal => ModalStack.Top?.Object.Get<NavigatableGroup>();

    /// <summary>
    /// The UI element that had the focus before the focus last entered this navigation group. Cancel leads back there.
    /// </summary>
    public NavigatableElement? LastElementOutsideOfGroup { get; private set; }

    /// <summary>The group of UI elements that the focus came from when it last entered this navigation group.</summary>
    public NavigatableGroup? PreviousNavigatableGroup { get; private set; }

    /// <summary>
    /// Returns a new list of the enabled focusable elements in a UI navigation group, including those of nested groups.
    /// </summary>
    public IReadOnlyList<NavigatableElement> GetNavigatables() => available.FindAll(element => element.IsInGroup(this));

    /// <summary>
    /// Returns the first member of a UI navigation group that can take the focus, in the order of enabling, or null.
    /// </summary>
    public NavigatableElement? GetFirst()
    {
        foreach (var element in available)
        {
            if (element.IsInGroup(this) && element.IsNavigatableInParent) return element;
        }

        return null;
    }

    /// <summary>Returns the member of a UI navigation group that had the focus last, or null.</summary>
    /// <param name="ignoreNavigability">True to return it even if it cannot take the focus now.</param>
    public NavigatableElement? Last(bool ignoreNavigability = false) => Accept(lastElement, ignoreNavigability);

    /// <summary>Returns the default member of a UI navigation group, or null.</summary>
    /// <inheritdoc cref="Last"/>
    public NavigatableElement? Default(bool ignoreNavigability = false) => Accept(defaultElement, ignoreNavigability);

    /// <summary>Returns the member of a UI navigation group that had the focus last, else the default one.</summary>
    /// <param name="ignoreNavigabilityLast">True to return the last one even if it cannot take the focus now.</param>
    /// <param name="ignoreNavigabilityDefault">The same for the default one.</param>
    public NavigatableElement? LastOrDefault(
        bool ignoreNavigabilityLast = false, bool ignoreNavigabilityDefault = false) =>
        Last(ignoreNavigabilityLast) ?? Default(ignoreNavigabilityDefault);

    /// <summary>
    /// Returns the member of a UI navigation group to focus: the last focused, else the default, else the first one,
    /// skipping any that cannot take the focus.
    /// </summary>
    public NavigatableElement? LastOrDefaultOrFirst() => LastOrDefault() ?? GetFirst();

    /// <summary>Makes a UI navigation group forget which of its members had the focus last.</summary>
    public void ResetLast()
    {
        lastElement = null;
        FocusHistory.RemoveMembersOf(this);
    }

    /// <summary>
    /// Returns a rectangle in the middle of the screen, because the members of a group may lie anywhere.
    /// </summary>
    public override Rectangle GetViewportRect() => new(0.4f, 0.4f, 0.2f, 0.2f);

    /// <summary>
    /// Moves the UI focus to the member of this navigation group that its selection strategy picks. Does nothing
    /// without such a strategy.
    /// </summary>
    public override void SetSelected() => selectBehaviour?.GetNextNavigatable(new(this))?.SetSelected();

    internal void OnMemberSelected()
    {
        // Coming back from a modal layer does not count as entering the group, or Cancel would have nowhere to lead.
        bool isResuming = wasInterrupted && currentElement == lastElement;
        wasInterrupted = false;

        var previous = previousElement.Alive;
        if (!isResuming && previous?.IsInGroup(this) != true)
        {
            LastElementOutsideOfGroup = previous;
            PreviousNavigatableGroup = previous?.parent;
        }

        lastElement = currentElement;
        if (!Selected)
        {
            Selected = true;
            RaiseSelected();
            Object.Dispatch<ISelectHandler>(static handler => handler.OnSelect(null));
        }

        parent?.OnMemberSelected();
    }

    internal void OnMemberDeselected()
    {
        if (Selected && nextElement?.IsInGroup(this) != true)
        {
            wasInterrupted = ModalStack.IsBlocked(Object);
            LoseFocus();
        }

        parent?.OnMemberDeselected();
    }

    /// <summary>Drops a destroyed element, which would keep its whole scene in memory.</summary>
    internal void Forget(NavigatableElement element)
    {
        if (lastElement == element) lastElement = null;
        if (LastElementOutsideOfGroup != element) return;

        LastElementOutsideOfGroup = null;
        PreviousNavigatableGroup = PreviousNavigatableGroup.Alive;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        availableGroups.Add(this);
    }

    protected override void OnDisabled()
    {
        if (Selected) LoseFocus();
        base.OnDisabled();
        availableGroups.Remove(this);
        wasInterrupted = false;
        LastElementOutsideOfGroup = null;
        PreviousNavigatableGroup = null;
        if (resetLastOnDisable) ResetLast();
    }

    void LoseFocus()
    {
        Selected = false;
        RaiseDeselected();
        Object.Dispatch<ISelectHandler>(static handler => handler.OnDeselect(null));
    }

    static NavigatableElement? Accept(NavigatableElement? element, bool ignoreNavigability) =>
        element.Alive is { } alive && (ignoreNavigability || alive.IsNavigatableInParent) ? alive : null;
}
