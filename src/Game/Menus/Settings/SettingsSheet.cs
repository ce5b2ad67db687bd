using Engine;
using Framework;

namespace Game;

/// <summary>The settings on the desk: the pages, a card beside them that explains, and the buttons below.</summary>
sealed class SettingsSheet : TwoColumnSheet
{
    const float PageTop = 157, PageHeight = 768;

    readonly ColourEditor colourEditor = new() { Size = new(CardWidth, PageHeight) };

    /// <param name="close">Leaves the screen.</param>
    public SettingsSheet(Action close) : base("Sheet")
    {
        NavigatableGroup lines = new(), buttons = new();
        var editor = colourEditor.Get<NavigatableGroup>()!;
        lines.moveBehavior = new LeaveGroup(new GetNextVerticallyInGroup()) { right = editor, below = buttons };
        buttons.moveBehavior = new LeaveGroup(new GetNextInGroup { wrapAround = false }) { above = lines };
        editor.moveBehavior = new LeaveGroup(new GetNextVerticallyInGroup()) { left = lines, below = buttons };
        var verbs = new NavigatableInteractionInfo { CancelVerb = Text.None };
        var note = new SettingNote { Size = new(CardWidth, PageHeight) };

        Place(new SettingsPages(note, lines) { Size = new(PageWidth, PageHeight) }, PageLeft, PageTop);
        Place(note, CardLeft, PageTop);
        Place(colourEditor, CardLeft, PageTop);
        Place(new UIObject("Buttons")
        {
            Size = new(CardLeft + CardWidth - PageLeft, 72), Components = [buttons],
            Children =
            [
                new Row
                {
                    Anchor = Anchors.Left, Align = Anchors.Left, Spacing = 32,
                    Children =
                    [
                        new TextButton(Text.Key("Back"))
                        {
                            Icon = "back", OnSubmit = close, PromptAction = InputActionIds.UICancel,
                            Navigatable = { InteractionInfo = verbs },
                        },
                        new SettingsLegend(),
                    ],
                },
                new TextButton(Text.Key("Settings_Reset_All"))
                {
                    Anchor = Anchors.Right, OnSubmit = AskToResetAll,
                    Navigatable = { InteractionInfo = verbs },
                },
            ],
        }, PageLeft, ButtonsTop);
    }

    /// <summary>Closes the colour editor without a change. Returns false if it is not open.</summary>
    public bool TryCancelColour() => colourEditor.TryCancel();

    static void AskToResetAll() => SettingsConfirmBeforeChangeManager.Instance!.RequestConfirmation(
        SettingsManager.Instance!.ResetAll, "Settings_Reset_All_Question");

    /// <summary>Moves the focus within a group, and past its ends into other groups.</summary>
    sealed class LeaveGroup(NavigationBehavior inside) : NavigationBehavior
    {
        public NavigatableGroup? left, right, above, below;

        public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
        {
            // Asked for the focused element, so that it looks in this group and not in the one around it.
            var request = data with { origin = NavigatableBase.currentElement! };
            if (inside.GetNextNavigatable(request) is { } next) return next;

            var outside = Get4Direction(data.direction) switch
            {
                MoveDirection.Left => left,
                MoveDirection.Right => right,
                MoveDirection.Up => above,
                _ => below,
            };
            return outside?.LastOrDefaultOrFirst();
        }
    }
}
