using System.Numerics;
using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Paints shelves with the mouse. One button drags a brush and the other an eraser; with a modifier key held, a click
/// flood-fills or picks up a genre.
/// </summary>
public sealed class BookshelfControllerMouseKeyboard()
    : BookshelfControllerPointerBased(RealControllerType.KeyboardAndMouse)
{
    long lastBrushFrame;

    static InputPlayer Player => InputPlayer.Instance!;

    protected override bool HasPressBegun => Player[SetGenre].WentDown || Player[ClearBook].WentDown;

    protected override void SubmitButtonLogic()
    {
        if (!Player[SelectGenre].IsHeld) BrushOrFill(Player[SetGenre], remove: false);
        else if (Player[SetGenre].WentUp) PickGenre(GetWorldPoint(Pointer.Position));
    }

    protected override void ClearButtonLogic() => BrushOrFill(Player[ClearBook], remove: true);

    /// <summary>The eyedropper: selects the genre of the position at a world point, if there is one.</summary>
    void PickGenre(Vector3 worldPoint)
    {
        if (Bookshelf.GetBookInShelfAt(worldPoint) is { } book) StockingScreen.SelectedGenre = book.Genre;
    }

    void BrushOrFill(InputAction button, bool remove)
    {
        if (!button.IsHeld && !button.WentUp) return;

        var point = GetWorldPoint(Pointer.Position);
        if (Player[FillGenre].IsHeld)
        {
            if (button.WentUp) Bookshelf.Fill(point, remove);
        }
        else if (button.WentDown || button.IsHeld)
        {
            // A modifier that is let go before the button begins a new stroke, far from where the last one ended.
            if (button.WentDown || lastBrushFrame < Clock.Frame - 1) Bookshelf.StartChangingBooks(point, remove);
            else Bookshelf.ContinueChangingBooks(point, remove);
            lastBrushFrame = Clock.Frame;
        }
    }
}
