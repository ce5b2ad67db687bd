using Engine;

namespace Game;

/// <summary>The row of button prompts that says how to stock the shelves with the current device.</summary>
sealed class StockingPrompts : Row
{
    const float ExitButtonsWidth = 936;         // of both buttons beside the row, with their margins

    readonly ActionPrompt add = new(), takeBack = new(), fill = new();

    // Two fingers are too coarse for a single book, so touch also gets an eraser.
    readonly TextButton eraser = new(Text.Key("Stocking_Take_Back"))
    {
        Icon = "eraser", OnSubmit = static () => StockingScreen.SelectedGenre = Genre.None,
    };

    (RealControllerType Device, bool IsUsingPointer, bool IsErasing) shownState;

    public StockingPrompts()
    {
        Spacing = 12;
        Align = Anchors.Centre;
        foreach (var child in (UIObject[])[add, takeBack, fill, eraser]) Add(child);
        Add(new Updater(this));
    }

    void Refresh()
    {
        bool isErasing = StockingScreen.SelectedGenre is Genre.None;
        var state = (ControllerManager.CurrentControllerType, ControllerManager.IsUsingPointer, isErasing);
        if (state == shownState) return;

        shownState = state;
        bool isTouch = ControllerManager.IsTouch;
        string addButton = ControllerManager.IsUsingPointer ? "!SetGenre" : "!UISubmit";

        add.Show(isTouch ? null : addButton, isErasing ? "Stocking_Take_Back" : "Stocking_Add");
        takeBack.Show(ControllerManager.IsUsingPointer ? "!ClearBook" : "!VariableInput", "Stocking_Take_Back");
        fill.Show(ControllerManager.IsGamePad ? "!FillGenre" : $"!FillGenre + {addButton}", "Stocking_Fill");

        takeBack.Active = !isTouch && !isErasing;
        fill.Active = !isTouch && !isErasing;
        eraser.Active = isTouch && !isErasing;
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
