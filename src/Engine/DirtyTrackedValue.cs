namespace Engine;

/// <summary>
/// An answer that is kept ready. Whatever it depends on calls <see cref="SetDirty"/>; once a frame, after all updates, it is
/// worked out anew, and only a real difference is told. All answers are settled before the first listener hears of any.
/// </summary>
public abstract class DirtyTrackedValue
{
    static readonly Stack<List<DirtyTrackedValue>> spareLists = new();
    static List<DirtyTrackedValue> dirty = [];

    bool isDirty;

    public void SetDirty()
    {
        if (isDirty) return;
        isDirty = true;
        dirty.Add(this);
    }

    /// <summary>For those who cannot wait for the end of the frame.</summary>
    public static void RefreshAll()
    {
        for (int round = 0; round < 2 && dirty.Count > 0; round++) SettleOnce();    // what listeners change again waits for the next frame
    }

    /// <summary>Works the answer out; true when it differs from the one before.</summary>
    protected abstract bool TryUpdateState();

    protected abstract void UpdateCallbacks();

    static void SettleOnce()
    {
        var list = dirty;
        dirty = spareLists.TryPop(out var spare) ? spare : [];                      // a listener may settle everything in turn
        int changed = 0;
        for (int i = 0; i < list.Count; i++)
            if (list[i].Refresh()) list[changed++] = list[i];
        for (int i = 0; i < changed; i++) Log.Guard(list[i], static one => one.UpdateCallbacks());
        list.Clear();
        spareLists.Push(list);
    }

    bool Refresh()
    {
        isDirty = false;
        try { return TryUpdateState(); }
        catch (Exception error)
        {
            Log.Exception(this, error);
            return false;
        }
    }
}
