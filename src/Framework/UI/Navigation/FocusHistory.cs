namespace Framework;

/// <summary>
/// Remembers which elements had the focus and in what order, so that the focus finds its way back when modal layers
/// close, however many there were and in whatever order they go.
/// </summary>
static class FocusHistory
{
    static readonly List<NavigatableElement> elements = [];         // each once, the most recent last

    /// <summary>The most recently focused element that can take the focus now, or null.</summary>
    public static NavigatableElement? LatestNavigatable =>
        elements.FindLast(static element => element.IsNavigatableInParent);

    public static void Add(NavigatableElement element)
    {
        elements.Remove(element);
        elements.Add(element);
    }

    public static void Remove(NavigatableElement element) => elements.Remove(element);
    public static void Clear() => elements.Clear();

    public static void RemoveMembersOf(NavigatableGroup group) =>
        elements.RemoveAll(element => element.IsInGroup(group));
}
