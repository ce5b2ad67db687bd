using Engine;

namespace Game;

/// <summary>Hands the hotkeys of the current input device to the open offers of advice, oldest first.</summary>
public sealed class RecommendationBubbleManager : Component
{
    readonly List<RecommendationBubble> bubbles = [];       // oldest first
    IReadOnlyList<int> actionIDs = [];
    bool isDirty = true;

    /// <summary>The manager of the scene's offers of advice, or null in a scene without a sale point.</summary>
    public static RecommendationBubbleManager? Instance { get => field.Alive; private set; }

    /// <summary>Whether there is at least one hotkey to hand to offers of advice.</summary>
    public static bool HasHotkeysAvailable => Instance is { availableHotkeyCount: > 0 };

    public int availableHotkeyCount => actionIDs.Count;

    /// <summary>Registers an open offer behind all that are as old or older.</summary>
    public void Add(RecommendationBubble bubble)
    {
        if (bubbles.Contains(bubble)) return;

        int index = bubbles.FindLastIndex(other => other.appeared <= bubble.appeared) + 1;
        bubbles.Insert(index, bubble);
        isDirty |= index < availableHotkeyCount;
    }

    /// <summary>Unregisters an offer. Its hotkey is handed on at the end of the frame.</summary>
    public void Remove(RecommendationBubble bubble)
    {
        int index = bubbles.IndexOf(bubble);
        if (index < 0) return;

        bubbles.RemoveAt(index);
        isDirty |= index < availableHotkeyCount;
    }

    /// <summary>Sets the input actions that serve as hotkeys; the first goes to the oldest offer.</summary>
    public void SetActionIDs(IReadOnlyList<int> ids)
    {
        actionIDs = ids;
        isDirty = true;
    }

    /// <summary>Returns whether an offer is the oldest of those that are open.</summary>
    public bool IsSelectedBubble(RecommendationBubble bubble) => bubbles.Count > 0 && bubbles[0] == bubble;

    protected override void OnCreated() => Instance = this;

    protected override void OnLateUpdate()
    {
        if (isDirty) AssignHotkeys();
    }

    protected override void OnDestroyed()
    {
        if (Instance is null) Instance = null;      // hidden as destroyed, it would still keep its scene in memory
    }

    void AssignHotkeys()
    {
        isDirty = false;
        for (int i = 0; i < bubbles.Count; i++)
        {
            if (i < availableHotkeyCount) bubbles[i].Active(actionIDs[i]);
            else bubbles[i].Inactive();
        }
    }
}
