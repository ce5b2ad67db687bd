using Engine;

namespace Game;

/// <summary>
/// Keeps the pop-ups that would interrupt a shop day until the next morning, when the player is back on the map, and
/// those that would cover a purchase until it has been revealed.
/// </summary>
static class MorningPopUps
{
    const int FramesForLetter = 2;          // in which the morning's letter arrives

    static readonly List<(IPopUpDisplay Display, Action Queue)> waiting = [];
    static bool isAtOnce;

    /// <summary>Whether the moment for the waiting pop-ups has come. They will be queued within a few frames.</summary>
    public static bool AreComing => waiting.Count > 0 && IsQuiet;

    /// <summary>Whether it is between two days, and no window reveals what was bought or given.</summary>
    static bool IsQuiet => SceneLoader.IsReady && SceneLoader.IsSavingScene && !IsRevealing;

    static bool IsRevealing => CMSManager.Get<ScriptableToggle>("toggle_PurchaseWindow").on;

    /// <summary>
    /// Queues an announcement at once while somebody talks to the player, or else in the next quiet moment, together
    /// with all others of that moment. A challenge that begins by itself during the talk waits as well, because it
    /// would only interrupt it.
    /// </summary>
    /// <param name="queue">Adds the announcement to the window's own queue.</param>
    public static void Queue(IPopUpDisplay display, Action queue)
    {
        bool isTalking = DialogManager.Instance?.dialogueRunner.IsDialogueRunning == true;
        if (isAtOnce || (isTalking && display.Subject != PopUpSubject.Challenge))
        {
            queue();
            return;
        }

        waiting.Add((display, queue));
        if (waiting.Count == 1) QueueInTheMorning();
    }

    /// <summary>
    /// Runs an action and queues all that it announces at once, as for a dialogue, which waits for that.
    /// </summary>
    public static void QueueAtOnce(Action action)
    {
        isAtOnce = true;
        try
        {
            action();
        }
        finally
        {
            isAtOnce = false;
        }
    }

    static async void QueueInTheMorning()
    {
        do
        {
            await new Until(static () => IsQuiet);
            long morning = Clock.Frame;
            await new Until(() => Clock.Frame >= morning + FramesForLetter);
        }
        while (!IsQuiet);                   // the player has left the map at once

        // The first one opens at once, so they have to be in order already.
        var popUps = waiting.OrderBy(static popUp => popUp.Display.Subject).ToArray();
        waiting.Clear();
        foreach (var (_, queue) in popUps) queue();
    }
}
