using Engine;

namespace Framework;

/// <summary>
/// What pop-up windows still have to tell the player, first in, first out. What would interrupt a shop day waits until
/// the player is back on the map, and what would cover a purchase until that has been revealed. Whatever has not been
/// confirmed when the game ends is announced again when the run goes on.
/// </summary>
public static class Announcements
{
    /// <summary>
    /// How long a quiet moment must last before the waiting announcements come, so that none opens over the screen that
    /// a player is just leaving.
    /// </summary>
    const int QuietFrames = 2;

    static List<Action>? heldBack;
    static int quietFrames;

    /// <summary>Whether <see cref="OpenAtOnce"/> is running, because somebody tells the player on purpose.</summary>
    public static bool IsOpeningAtOnce { get; private set; }

    /// <summary>
    /// Whether whatever the player gains now is announced together with its reason: by somebody who is talking, or after
    /// a stamp.
    /// </summary>
    public static bool ComeWithReason => heldBack is not null || IsOpeningAtOnce || IsSomebodyTalking;

    /// <summary>Whether the moment for the waiting announcements has come. They will open within a few frames.</summary>
    public static bool AreComing =>
        GameState.IsSetup && GameState.Instance.announcements?.Exists(IsWaiting) == true && IsQuiet;

    /// <summary>Whether it is between two days, and no window reveals what was bought or given.</summary>
    static bool IsQuiet => SceneLoader.IsReady && SceneLoader.IsSavingScene && !IsRevealing;

    static bool IsSomebodyTalking =>
        World.GetAll<DialogueRunner>().Exists(static runner => runner.IsDialogueRunning);

    static List<Announcement> Unconfirmed => GameState.Instance.announcements ??= [];

    static bool IsRevealing => CMSManager.Get<ScriptableToggle>("toggle_PurchaseWindow").on;

    /// <summary>
    /// Runs an action and opens the windows for all that it announces at once, as for a dialogue, which waits for that.
    /// </summary>
    public static void OpenAtOnce(Action action)
    {
        IsOpeningAtOnce = true;
        try
        {
            action();
        }
        finally
        {
            IsOpeningAtOnce = false;
        }
    }

    /// <summary>
    /// Runs an action without announcing anything, and returns what announces all that it has brought. So the player can
    /// hear of the reason first.
    /// </summary>
    public static Action HoldBack(Action action)
    {
        var outer = heldBack;
        List<Action> announcing = heldBack = [];
        try
        {
            action();
        }
        finally
        {
            heldBack = outer;
        }
        return () => announcing.ForEach(static announce => announce());
    }

    /// <summary>
    /// Announces something in a window: at once while somebody talks to the player, or else in the next quiet moment.
    /// </summary>
    /// <param name="mayInterruptTalk">Whether it belongs to what is being said, like a gift.</param>
    public static void Add(IPopUpDisplay window, Asset subject, bool mayInterruptTalk)
    {
        if (heldBack is not null)
        {
            heldBack.Add(() => Add(window, subject, mayInterruptTalk));
            return;
        }

        if (IsOpeningAtOnce || (mayInterruptTalk && IsSomebodyTalking)) window.QueueSubject(subject);
        else GetOrAdd(window, subject);
    }

    /// <summary>Forgets what still waits to be said about something, because the player has read it elsewhere.</summary>
    public static void Withdraw(Asset subject) =>
        Unconfirmed.RemoveAll(announcement => IsWaiting(announcement) && announcement.subject == subject);

    /// <summary>Notes that a window has an announcement in its queue.</summary>
    internal static void NoteQueued(IPopUpDisplay window, Asset subject) => GetOrAdd(window, subject).IsQueued = true;

    /// <summary>Notes that the player has confirmed an announcement.</summary>
    internal static void NoteConfirmed(IPopUpDisplay window, Asset subject) =>
        Unconfirmed.RemoveAll(announcement => announcement.Is(window, subject));

    /// <summary>Opens the windows that wait, once the moment for it has come. Called every frame of a run.</summary>
    internal static void OpenWhenQuiet()
    {
        quietFrames = AreComing ? quietFrames + 1 : 0;
        if (quietFrames <= QuietFrames) return;

        var windows = World.GetAll<IPopUpDisplay>();
        foreach (var announcement in Unconfirmed.FindAll(IsWaiting))
        {
            if (windows.Find(window => window.Name == announcement.window) is { } window)
                window.QueueSubject(announcement.subject!);
            else
                Unconfirmed.Remove(announcement);
        }
    }

    static bool IsWaiting(Announcement announcement) => !announcement.IsQueued;

    static Announcement GetOrAdd(IPopUpDisplay window, Asset subject)
    {
        var found = Unconfirmed.Find(announcement => announcement.Is(window, subject));
        if (found is null) Unconfirmed.Add(found = new() { window = window.Name, subject = subject });
        return found;
    }
}

/// <summary>Something that a pop-up window has to tell the player.</summary>
public sealed class Announcement
{
    /// <summary>The name of the window.</summary>
    public string window = "";

    /// <summary>What it is about, or null if that is no longer part of the game.</summary>
    public Asset? subject;

    /// <summary>Whether the window is about to show it or shows it already.</summary>
    public bool IsQueued { get; set; }

    /// <summary>Returns whether this is what a window has to tell about an asset.</summary>
    public bool Is(IPopUpDisplay display, Asset asset) => window == display.Name && subject == asset;
}
