using Engine;

namespace Framework;

/// <summary>
/// The queue of pop-up announcements, which shows them one at a time, first in, first out.
/// </summary>
public static class PopUpDisplayManager
{
    static readonly Queue<IPopUpDisplay> queuedManagers = new();
    static IPopUpDisplay? current;

    /// <summary>The flag that tells content files that a pop-up window is open.</summary>
    static ScriptableToggle myState => CMSManager.Get<ScriptableToggle>("toggle_PopUps");

    /// <summary>
    /// Adds a pop-up window to the queue. It opens as soon as no other is open and no scene is being loaded.
    /// </summary>
    public static void Queue(IPopUpDisplay display)
    {
        queuedManagers.Enqueue(display);
        if (SceneLoader.IsReady) OpenFirst();
        else OpenFirstOnceSceneIsLoaded();
    }

    /// <summary>
    /// Dismisses the current announcement and moves on to the next. Ignored unless the given window is the open one.
    /// </summary>
    public static void Confirm(IPopUpDisplay display)
    {
        if (display != current) return;

        display.OnConfirmed();
        Next();
    }

    /// <summary>Confirms the announcement that is open, and all that follow it.</summary>
    public static void ConfirmAll()
    {
        while (current is not null) current.Confirm();
    }

    /// <summary>Returns a wait that ends when all queued pop-ups have been confirmed.</summary>
    public static IWait YieldCompleteQueue() =>
        new Until(static () => current is null && queuedManagers.Count == 0 && !Announcements.AreComing);

    static async void OpenFirstOnceSceneIsLoaded()
    {
        await new Until(static () => SceneLoader.IsReady);
        OpenFirst();
    }

    static void OpenFirst()
    {
        if (current is null && queuedManagers.Count > 0) Next();
    }

    /// <summary>Shows the next queued announcement, if any. A window that is next in line again stays open.</summary>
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
