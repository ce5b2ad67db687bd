using Engine;

namespace Game;

/// <summary>The row of button prompts that says how the shelves are stocked with the device in the player's hands.</summary>
sealed class StockingPrompts : Row
{
    readonly Prompt add = new(), takeBack = new(), fill = new();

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

    /// <summary>A plate with the glyphs of some buttons, or a hand for touch, and what they do.</summary>
    sealed class Prompt : Tag
    {
        readonly Image hand;
        readonly Label glyphs, verb;

        public Prompt() : this(
            new Image("icons/hand") { Size = new(36, 36) },
            new BodyText { FontSize = 24, WordWrap = false },
            new BodyText { FontSize = 26, WordWrap = false })
        {
        }

        Prompt(Image hand, Label glyphs, Label verb) : base(hand, glyphs, verb)
        {
            this.hand = hand;
            this.glyphs = glyphs;
            this.verb = verb;
            Height = 54;
        }

        /// <param name="buttons">A text with action tokens, or null for a finger.</param>
        public void Show(string? buttons, string verbKey)
        {
            hand.Active = buttons is null;
            glyphs.Active = buttons is not null;
            glyphs.Text = Text.Plain(buttons ?? "");
            verb.Text = Text.Key(verbKey);
        }
    }

    /// <summary>Checks once a frame whether the prompts still fit the device and the selected genre.</summary>
    sealed class Updater(StockingPrompts prompts) : Component
    {
        protected override void OnLateUpdate() => prompts.Refresh();
    }
}
