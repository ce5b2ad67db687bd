using Engine;

namespace Game;

/// <summary>A window that announces something. It has a place in the queue for each thing that it still has to show.</summary>
public interface IPopUpDisplay
{
    void Open();
    void ShowElement();
    void Close();
}

/// <summary>Lets the player hear of one thing at a time, in the order in which they happened.</summary>
public static class PopUpDisplayManager
{
    static readonly Queue<IPopUpDisplay> queuedManagers = new();
    static IPopUpDisplay? current;

    /// <summary>On while there is something to confirm.</summary>
    static ScriptableToggle myState => CMSManager.Get<ScriptableToggle>("toggle_PopUps");

    public static void Queue(IPopUpDisplay display)
    {
        queuedManagers.Enqueue(display);
        if (current is null) Next();
    }

    /// <summary>The player has seen it. Only the open window can be confirmed.</summary>
    public static void Confirm(IPopUpDisplay display)
    {
        if (display == current) Next();
    }

    /// <summary>Over when nothing is left to confirm.</summary>
    public static IWait YieldCompleteQueue() => new Until(static () => current is null && queuedManagers.Count == 0);

    /// <summary>A window that is next once more stays open.</summary>
    static void Next()
    {
        queuedManagers.TryDequeue(out var next);
        if (next != current)
        {
            current?.Close();
            current = next;
            next?.Open();
            myState.SetState(next is not null);
        }
        next?.ShowElement();
    }
}
