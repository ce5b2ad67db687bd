using Engine;

namespace Game;

/// <summary>Listeners in a fixed order: whoever must see a change after everybody else says so with a high number.</summary>
public sealed class SortedAction
{
    public const int ORDER_FIRST = -1000, ORDER_DEFAULT = 0, ORDER_LAST = 1000;

    readonly record struct Element(int SortOrder, Action Action);

    Element[] elements = [];            // replaced, never changed: a running call goes on with the list it began with

    public void AddListener(Action? action, int sortOrder = ORDER_DEFAULT)
    {
        if (action is null) return;
        int place = Array.FindIndex(elements, element => element.SortOrder >= sortOrder);
        if (place < 0) place = elements.Length;
        elements = place < elements.Length && elements[place].SortOrder == sortOrder
            ? [.. elements[..place], new(sortOrder, elements[place].Action + action), .. elements[(place + 1)..]]
            : [.. elements[..place], new(sortOrder, action), .. elements[place..]];
    }

    /// <summary>Takes the listener once from every order it was added at.</summary>
    public void RemoveListener(Action? action) =>
        elements = [.. from element in elements
                       let rest = element.Action - action
                       where rest is not null
                       select element with { Action = rest }];

    public void Invoke()
    {
        foreach (var element in elements)
            foreach (var listener in Delegate.EnumerateInvocationList(element.Action))
            {
                try { listener(); }
                catch (Exception error) { Log.Warning($"[SortedAction]: {error}"); }
            }
    }
}
