using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the navigation strategies that move the focus and the shelf cursor over shelves.</summary>
public abstract class ShelfNavigationBehavior : NavigationBehavior
{
    /// <summary>Returns the focusable elements of all equipped shelves of one height that can take the focus.</summary>
    protected IEnumerable<NavigatableElement> GetShelvesAt(int height) => NavigatableBase.CurrentlyAvailable.Where(
        element => element.Object.Get<Shelf>() is { BooksSetup: true } shelf
            && shelf.Height == height
            && ShouldBeConsidered(element));

    /// <summary>Paints or clears the position of the shelf cursor if the player is holding the button for it.</summary>
    protected static void PaintIfButtonHeld(Shelf shelf)
    {
        var player = InputPlayer.Instance!;
        if (player[InputActionIds.UISubmit].IsHeld) shelf.ContinueAtCurrentBook();
        if (player[InputActionIds.VariableInput].IsHeld) shelf.DeleteCurrentBook();
    }
}

/// <summary>
/// A navigation strategy that wraps around like lines of text: from the right end of the shelves to the leftmost shelf
/// one level lower, and from the left end to the rightmost shelf one level higher.
/// </summary>
public sealed class ShelfWrapBehaviour : ShelfNavigationBehavior
{
    const int LevelCount = ShelfManager.MAX_HEIGHT + 1;

    /// <summary>What gets the focus after the last position of all, or null to begin again with the first.</summary>
    public NavigatableBase? after { get; init; }

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin?.Object.Get<Shelf>() is not { } shelf) return null;

        int sign = data.direction.X > 0 ? 1 : -1;
        bool isLast = sign > 0 && !Enumerable.Range(0, shelf.Height).Any(height => GetShelvesAt(height).Any());
        if (isLast && after is { IsNavigatableInParent: true }) return after;

        for (int levels = 1; levels <= LevelCount; levels++)
        {
            var candidates = GetShelvesAt(Mathg.Modulo(shelf.Height - sign * levels, LevelCount));
            if (candidates.MinBy(other => other.GetViewportRect().Centre.X * sign) is { } next) return next;
        }
        return null;
    }
}

/// <summary>A navigation strategy that picks the nearest shelf on the next level above or below.</summary>
public sealed class ShelfVerticalBehaviour : ShelfNavigationBehavior
{
    /// <summary>What gets the focus above the highest shelf, or null to stay there.</summary>
    public NavigatableBase? above { get; init; }

    /// <summary>What gets the focus below the lowest shelf, or null to stay there.</summary>
    public NavigatableBase? below { get; init; }

    public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
    {
        if (data.origin?.Object.Get<Shelf>() is not { } shelf || data.direction.Y == 0) return null;

        int step = MathF.Sign(data.direction.Y);
        float x = shelf.GetViewportRect().Centre.X;
        for (int height = shelf.Height + step; height is >= 0 and <= ShelfManager.MAX_HEIGHT; height += step)
        {
            var nearest = GetShelvesAt(height).MinBy(other => MathF.Abs(other.GetViewportRect().Centre.X - x));
            if (nearest is not null) return nearest;
        }

        var outside = step > 0 ? above : below;
        return outside is { IsNavigatableInParent: true } ? outside : null;
    }
}
