using Engine;

namespace Framework;

/// <summary>
/// An event whose listeners are called in ascending sort order, and within one order as they subscribed. A listener
/// that throws is logged as a warning and does not stop the others.
/// </summary>
public sealed class SortedAction
{
    public const int ORDER_FIRST = -1000, ORDER_DEFAULT = 0, ORDER_LAST = 1000;

    // Copy-on-write, so that listeners can subscribe and unsubscribe during an invocation.
    Element[] elements = [];

    public void AddListener(Action? action, int sortOrder = ORDER_DEFAULT)
    {
        if (action is null) return;

        int index = Array.FindIndex(elements, element => element.SortOrder >= sortOrder);
        if (index < 0) index = elements.Length;

        bool hasOrder = index < elements.Length && elements[index].SortOrder == sortOrder;
        elements = hasOrder
            ? [.. elements[..index], new(sortOrder, elements[index].Action + action), .. elements[(index + 1)..]]
            : [.. elements[..index], new(sortOrder, action), .. elements[index..]];
    }

    /// <summary>
    /// Unsubscribes a listener from the event, once for each sort order (call priority) at which it was added.
    /// </summary>
    public void RemoveListener(Action? action) => elements =
    [
        .. from element in elements
           let remaining = element.Action - action
           where remaining is not null
           select element with { Action = remaining },
    ];

    public void Invoke()
    {
        foreach (var element in elements)
        {
            foreach (var listener in Delegate.EnumerateInvocationList(element.Action))
            {
                try
                {
                    listener();
                }
                catch (Exception error)
                {
                    Log.Warning($"[SortedAction]: {error}");
                }
            }
        }
    }

    /// <summary>All listeners of one sort order, combined into one delegate.</summary>
    sealed record Element(int SortOrder, Action Action);
}
