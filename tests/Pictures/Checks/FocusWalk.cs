using Engine;
using Framework;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Where the focus is: on an element and, on shelves, at a book.</summary>
readonly record struct FocusPlace(NavigatableElement Element, BookInShelf? Book)
{
    public override string ToString() => ClickTargets.Describe(Element.Object);
}

/// <summary>Explores with the D-pad where the focus can go on a screen.</summary>
sealed class FocusWalk(GameHost game, SimulatedGamepad gamepad)
{
    const int MaxSettlingFrames = 40;           // for a list to scroll, or a page of shelves to turn

    static readonly GamepadElement[] directions = [DPadUp, DPadRight, DPadDown, DPadLeft];

    readonly Dictionary<FocusPlace, FocusPlace[]> neighbours = [];

    static FocusPlace? Focus =>
        NavigatableBase.currentElement.Alive is { Selected: true, IsNavigatableInParent: true } element
            ? new(element, element.Object.Get<Shelf>() is null ? null : BookInShelf.CurrentBookInShelf)
            : null;

    /// <param name="clickable">What a click could reach.</param>
    public IEnumerable<string> FindFaults(List<SceneObject> clickable)
    {
        var start = Focus;
        List<string> faults = start is null ? [] : Explore(start.Value);
        foreach (string fault in faults.Distinct()) yield return fault;

        var elements = neighbours.Keys.Select(static place => place.Element).ToHashSet();
        HashSet<SceneObject?> reached =
        [
            .. elements.Select(static element => element.Object),
            .. elements.Select(static element => element.viewportRectProvider),     // which it stands for
        ];
        foreach (var target in clickable)
        {
            if (!target.IsDestroyed && !IsReached(target) && !HasButton(target) && !IsShortcut(target))
            {
                string origin = start?.ToString() ?? "nowhere";
                yield return $"{ClickTargets.Describe(target)} can be clicked, but not reached from {origin}";
            }
        }
        if (start is null) yield break;

        var lost = neighbours.Keys.Except(FindWaysBack(start.Value)).Select(static place => $"{place}").Distinct();
        foreach (string element in lost) yield return $"{element} has no way back to {start}";

        foreach (string fault in elements.SelectMany(LegendCheck.FindFaults)) yield return fault;
        GoTo(start.Value);                      // as a list may belong to what has the focus
        foreach (string fault in ScrollCheck.FindFaults(game, gamepad, elements)) yield return fault;

        // The focus of a row is that of the controls in it.
        bool IsReached(SceneObject? target) =>
            target is not null && (reached.Contains(target) || IsReached(target.Parent));
    }

    /// <summary>Puts the focus on a place, and waits until the screen has followed it.</summary>
    public void GoTo(FocusPlace place)
    {
        if (place.Book is not null) BookInShelf.CurrentBookInShelf = place.Book;
        place.Element.SetSelected();
        Settle();
    }

    /// <summary>
    /// Returns whether a gamepad button stands for a control: its own hotkey, or for a choice of several, such as a
    /// tab, one that the screen shows.
    /// </summary>
    static bool HasButton(SceneObject target)
    {
        bool isChoice = target is Tab or GenreButton or Toggle || target.GetInParents<SideSwitch>() is not null;
        return (isChoice ? target.GetInParents<LocalUIManager>() : target)?.GetInChildren<ButtonPrompt>() is not null;
    }

    // A notice goes by itself, and only a pointer greets whoever is in the shop, where the focus is for the offers.
    static bool IsShortcut(SceneObject target) =>
        target.Parent is PopUpUIManager
        || target.Parent?.Get<Visitor>() is { IsInShop: true };

    /// <summary>
    /// Visits every place, and returns the faults on the way: elements on which a mouse could not have been, and steps
    /// on which the next press could leave the screen by mistake.
    /// </summary>
    List<string> Explore(FocusPlace start)
    {
        List<string> faults = [];
        Queue<FocusPlace> open = new([start]);
        neighbours[start] = [];
        while (open.TryDequeue(out var place))
        {
            GoTo(place);
            if (!ClickTargets.CanBePointedAt(place.Element))
                faults.Add($"{place} gets the focus, but cannot be pointed at");

            neighbours[place] = [.. directions.Select(direction => Step(place, direction))];
            foreach (var (direction, next) in directions.Zip(neighbours[place]))
            {
                if (StepCheck.FindFault(place, direction, next) is { } fault)
                    faults.Add($"{direction} leads from {place} to {next}, {fault}");
                if (neighbours.TryAdd(next, [])) open.Enqueue(next);
            }
        }
        return faults;
    }

    FocusPlace Step(FocusPlace place, GamepadElement direction)
    {
        // It would change the value of a slider.
        if (place.Element.consumesHorizontalMoves && direction is DPadLeft or DPadRight) return place;

        if (Focus != place) GoTo(place);
        gamepad.Press(direction);
        game.Play(game.FrameSeconds);
        gamepad.Release(direction);
        game.Play(game.FrameSeconds);
        Settle();
        return Focus ?? place;
    }

    HashSet<FocusPlace> FindWaysBack(FocusPlace start)
    {
        HashSet<FocusPlace> returning = [.. neighbours.Keys.Where(place => place.Element == start.Element)];
        int count;
        do
        {
            count = returning.Count;
            returning.UnionWith(from pair in neighbours where pair.Value.Any(returning.Contains) select pair.Key);
        }
        while (returning.Count > count);
        return returning;
    }

    /// <summary>Waits until the focused element rests. A list begins to follow it one frame late.</summary>
    void Settle()
    {
        if (NavigatableBase.currentElement?.Object.GetInParents<ScrollView>() is { } list) Tween.FinishAll(list);
        int restingFrames = 0;
        for (int i = 0; i < MaxSettlingFrames && restingFrames < 2; i++)
        {
            var bounds = NavigatableBase.currentElement?.GetViewportRect();
            game.Play(game.FrameSeconds);
            restingFrames = NavigatableBase.currentElement?.GetViewportRect() == bounds ? restingFrames + 1 : 0;
        }
    }
}
