using System.Collections;

namespace Engine;

/// <summary>An item's place in one or several live lists, until it leaves them all.</summary>
sealed class ListHandle<T>(T item) where T : class
{
    public T? Item { get; private set; } = item;
    public void Remove() => Item = null;
}

/// <summary>
/// A list that may change while it is walked: what leaves is skipped at once, what joins waits for the next walk. Items come
/// in the order in which they joined. One that fails is logged, and the others go on.
/// </summary>
sealed class IterationSafeList<T> : IEnumerable<T> where T : class
{
    readonly List<ListHandle<T>> seats = [];
    int walks;

    public ListHandle<T> Add(T item)
    {
        var seat = new ListHandle<T>(item);
        AddHandle(seat);
        return seat;
    }

    public void AddHandle(ListHandle<T> seat) => seats.Add(seat);

    /// <summary>For whoever has not kept the seat: it has to be searched.</summary>
    public void Remove(T item) => seats.FindLast(seat => item.Equals(seat.Item))?.Remove();

    public void ForEach(Action<T> call)
    {
        walks++;
        bool hasGaps = false;
        for (int i = 0, count = seats.Count; i < count && i < seats.Count; i++)
        {
            if (seats[i].Item is { } item) Log.Guard(item, call);
            else hasGaps = true;
        }
        walks--;
        if (hasGaps && walks == 0) seats.RemoveAll(static seat => seat.Item is null);
    }

    /// <summary>Also in the middle of a walk, which ends with it.</summary>
    public void Clear() => seats.Clear();

    public IEnumerator<T> GetEnumerator() => seats.Select(seat => seat.Item).OfType<T>().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
