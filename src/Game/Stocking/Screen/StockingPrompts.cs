using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The row of button prompts that says how to stock the shelves with the current device, and what each button would do
/// to the marked position.
/// </summary>
sealed class StockingPrompts : Row
{
    const float ExitButtonsWidth = 936;         // of both buttons beside the row, with their margins
    const float AlphaWithoutEffect = 0.5f;
    const float LargeUIRise = 18, LargeUIPitch = 58;        // of the two rows that the prompts take in the large UI

    readonly ShelfMarkers markers;

    readonly ActionPrompt add = new(), takeBack = new(), fill = new();

    // Two fingers are too coarse for a single book, so touch also gets an eraser.
    readonly TextButton eraser = new(Text.Key("Stocking_Take_Back"))
    {
        Icon = "eraser", OnSubmit = static () => StockingScreen.SelectedGenre = Genre.None,
    };

    (RealControllerType Device, bool IsUsingPointer, Genre Selected, Genre? Marked, bool HasGap, bool HasStock)
        shownState;

    public StockingPrompts(ShelfMarkers markers)
    {
        this.markers = markers;
        Spacing = 12;
        Align = Anchors.Centre;
        foreach (var child in (UIObject[])[add, takeBack, fill, eraser]) Add(child);
        Add(new Updater(this));
        Add(ObjectAdjuster.ForMobileUI(
            new EventOnDo(() => UseTwoRows(true)), new EventOnUndo(() => UseTwoRows(false))));
    }

    void Refresh()
    {
        var selected = StockingScreen.SelectedGenre;
        var markedBook = markers.Bookcases.Alive?.Cursor.MarkedBook;
        var marked = markedBook?.Genre;
        bool hasGap = markedBook?.shelf.FindNearestGap(markedBook) is not null;
        bool isErasing = selected is Genre.None;
        bool hasStock = isErasing || Inventory.Instance.storage[(int)selected] > 0;
        var state = (
            ControllerManager.CurrentControllerType, ControllerManager.IsUsingPointer,
            selected, marked, hasGap, hasStock);
        if (state == shownState) return;

        shownState = state;
        bool isTouch = ControllerManager.IsTouch;
        bool wouldSwap = !isErasing && marked is not (null or Genre.None) && marked != selected;
        string addButton = ControllerManager.IsUsingPointer ? "!SetGenre" : "!UISubmit";
        string addVerb = wouldSwap ? "Stocking_Swap" : "Stocking_Add";

        add.Show(addButton, isErasing ? "Stocking_Take_Back" : addVerb);
        takeBack.Show(ControllerManager.IsUsingPointer ? "!ClearBook" : "!VariableInput", "Stocking_Take_Back");
        fill.Show(
            ControllerManager.IsGamePad ? "!FillGenre" : $"!FillGenre + {addButton}",
            wouldSwap ? "Stocking_Swap_All" : "Stocking_Fill");

        add.Alpha = marked == selected || !hasStock ? AlphaWithoutEffect : 1;
        fill.Alpha = (marked == selected && !hasGap) || !hasStock ? AlphaWithoutEffect : 1;
        takeBack.Alpha = marked is Genre.None ? AlphaWithoutEffect : 1;

        // With the focus on a button, the keys and the gamepad press that and do nothing to the shelves.
        bool isOnShelves = ControllerManager.IsUsingPointer || marked is not null;
        if (!isOnShelves)
        {
            add.Show("!UISubmit", "Submit");
            add.Alpha = 1;
        }

        takeBack.Active = isOnShelves && !isTouch && !isErasing;
        fill.Active = isOnShelves && !isTouch && !isErasing;
        eraser.Active = isTouch && !isErasing;
    }

    /// <summary>Puts the last prompt below the others, or back into their row.</summary>
    void UseTwoRows(bool isLargeUI)
    {
        fill.IgnoresLayout = isLargeUI;
        fill.Offset = new(0, isLargeUI ? -LargeUIPitch : 0);
        Offset += new Vector2(0, isLargeUI ? LargeUIRise : -LargeUIRise);
    }

    /// <summary>Scales the row down if it is wider than the gap between the exit buttons, as in a large UI.</summary>
    void FitBetweenButtons()
    {
        float scale = Math.Clamp((((UIObject)Parent!).Width - ExitButtonsWidth) / MathF.Max(Width, 1), 0.5f, 1);
        if (LocalScale.X != scale) LocalScale = new(scale);
    }

    /// <summary>Checks once a frame whether the prompts still fit the device, the genre and the space.</summary>
    sealed class Updater(StockingPrompts prompts) : Component
    {
        protected override void OnLateUpdate()
        {
            prompts.Refresh();
            prompts.FitBetweenButtons();
        }
    }
}
