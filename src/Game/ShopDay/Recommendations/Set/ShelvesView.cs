using Engine;
using Framework;

namespace Game;

/// <summary>Shows one of several pages of bookcases, and turns to the next or the previous one.</summary>
public sealed class ShelvesView : Component
{
    readonly ScriptableToggle canCycleToggle =
        CMSManager.Get<ScriptableToggle>("toggle_CanCycleInspectableShelvesInRecommendation True False");

    /// <summary>The pages, from left to right. Setting them starts again at the first.</summary>
    public IReadOnlyList<ShelfElement> shelves
    {
        get;
        set
        {
            field = value;
            Index = -1;
            if (IsRunning) ShowAvailablePage();
        }
    } = [];

    /// <summary>The index of the page that is shown, or -1 before the first.</summary>
    public int Index { get; private set; } = -1;

    public bool IsMoreThanOneShelfAvailable => shelves.Count(static page => page.isAvailable) > 1;

    public void MoveNext() => MoveDir(1);
    public void MovePrevious() => MoveDir(-1);

    /// <summary>Turns to the next available page in a direction, which clears the selected book.</summary>
    public void MoveDir(int direction)
    {
        int next = GetNextIndex(direction);
        if (next == Index) return;

        // Announced also when no book was selected, as the keys begin on other shelves now.
        RecommendationManager.Instance?.SelectedBook = null;
        RecommendationManager.Instance?.RefreshSelection();

        // The pages pass like a row of bookcases that the player walks along.
        bool isTurning = Index >= 0;
        if (isTurning) shelves[Index].Hide(toLeft: direction > 0);
        Index = next;
        shelves[Index].Show(fromLeft: direction < 0);
        if (isTurning) ScriptableEvent.TryInvoke("event_OnInspectedShelfInRecommendationChanged");
    }

    /// <summary>Returns the next available page in a direction, wrapping around, or else the current one.</summary>
    public int GetNextIndex(int direction)
    {
        for (int step = direction; Math.Abs(step) <= shelves.Count; step += direction)
        {
            int candidate = Mathg.Modulo(Index + step, shelves.Count);
            if (shelves[candidate].isAvailable) return candidate;
        }

        return Index;
    }

    protected override void OnEnabled() => ShowAvailablePage();
    protected override void OnDisabled() => canCycleToggle.SetState(false);

    void ShowAvailablePage()
    {
        canCycleToggle.SetState(IsMoreThanOneShelfAvailable);
        if (Index < 0 || !shelves[Index].isAvailable) MoveNext();

        // The screen opens on a page that stands still.
        foreach (var page in shelves) Tween.FinishAll(page);
    }
}
