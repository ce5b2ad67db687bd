namespace Engine;

/// <summary>
/// Base class of cached values with a dirty flag. Dirty values are recomputed once a frame, after all updates, and
/// notify their listeners only if they changed. All are recomputed before the first listener is called.
/// </summary>
public abstract class DirtyTrackedValue
{
    const int MaxRounds = 2;

    static readonly Stack<List<DirtyTrackedValue>> listPool = new();
    static List<DirtyTrackedValue> dirtyValues = [];

    bool isDirty;

    /// <summary>
    /// Marks the cached value as dirty, so that it is recomputed. Call it when one of its inputs changes.
    /// </summary>
    public void SetDirty()
    {
        if (isDirty) return;
        isDirty = true;
        dirtyValues.Add(this);
    }

    /// <summary>
    /// Recomputes all dirty values now and calls their listeners. Values that listeners make dirty get one more round;
    /// after that they wait for the next call. Every frame calls this once.
    /// </summary>
    public static void RefreshAll()
    {
        for (int round = 0; round < MaxRounds && dirtyValues.Count > 0; round++) RefreshOnce();
    }

    /// <summary>Recomputes the cached value and returns whether it changed.</summary>
    protected abstract bool TryUpdateState();

    /// <summary>Notifies the listeners that the cached value has changed.</summary>
    protected abstract void UpdateCallbacks();

    static void RefreshOnce()
    {
        // Each round takes its own list, because a listener may call RefreshAll again.
        var values = dirtyValues;
        dirtyValues = listPool.TryPop(out var pooled) ? pooled : [];

        // Changed values are gathered at the front of the list.
        int changedCount = 0;
        for (int i = 0; i < values.Count; i++)
        {
            if (values[i].Recompute()) values[changedCount++] = values[i];
        }

        for (int i = 0; i < changedCount; i++) Log.Guard(values[i], static value => value.UpdateCallbacks());

        values.Clear();
        listPool.Push(values);
    }

    bool Recompute()
    {
        isDirty = false;
        try
        {
            return TryUpdateState();
        }
        catch (Exception error)
        {
            Log.Exception(this, error);
            return false;
        }
    }
}
