using Engine;

namespace Game;

/// <summary>
/// Keeps the pop-ups that would interrupt a shop day until the next morning, when the player is back on the map.
/// </summary>
static class MorningPopUps
{
    const int FramesForLetter = 2;          // in which the morning's letter arrives

    static readonly List<(IPopUpDisplay Display, Action Queue)> waiting = [];

    /// <summary>Whether the morning has come, and its pop-ups will be queued within a few frames.</summary>
    public static bool AreComing => waiting.Count > 0 && IsBetweenDays;

    /// <summary>Whether a pop-up may come now: between two days, or while somebody talks to the player.</summary>
    static bool IsWelcome => IsBetweenDays || DialogManager.Instance?.dialogueRunner.IsDialogueRunning == true;

    static bool IsBetweenDays => SceneLoader.IsReady && SceneLoader.IsSavingScene;

    /// <summary>Queues an announcement now, if it is welcome, or else in the morning.</summary>
    /// <param name="queue">Adds the announcement to the window's own queue.</param>
    public static void Queue(IPopUpDisplay display, Action queue)
    {
        if (IsWelcome)
        {
            queue();
            return;
        }

        waiting.Add((display, queue));
        if (waiting.Count == 1) QueueInTheMorning();
    }

    static async void QueueInTheMorning()
    {
        await new Until(static () => IsBetweenDays);
        long morning = Clock.Frame;
        await new Until(() => Clock.Frame >= morning + FramesForLetter);

        // The first one opens at once, so they have to be in order already.
        var popUps = waiting.OrderBy(static popUp => popUp.Display.Subject).ToArray();
        waiting.Clear();
        foreach (var (_, queue) in popUps) queue();
    }
}
