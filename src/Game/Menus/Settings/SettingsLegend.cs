using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>Tells the player which buttons turn the tab, change a setting, and do what else can be done now.</summary>
sealed class SettingsLegend : Row
{
    readonly ButtonPrompt directions = new(UIHorizontal);
    readonly Row turnEntry, changeEntry;
    readonly Legend focusLegend = new();

    public SettingsLegend()
    {
        Spacing = 32;
        Align = Anchors.Left;
        turnEntry = Add(CreateEntry(
            "Settings_Turn_Tab", new ButtonPrompt(ScrollTabsJournalBackwards), new ButtonPrompt(ScrollTabsJournal)));
        changeEntry = Add(CreateEntry("Change", directions));
        Add(focusLegend);
        Add(new Updater(this));
    }

    static Row CreateEntry(string verb, params ButtonPrompt[] buttons) => new(verb)
    {
        Spacing = 12, Align = Anchors.Left,
        Children = [.. buttons, new Label(Text.Key(verb)) { Colour = UIColours.Cream, WordWrap = false }],
    };

    /// <summary>Shows only what the player's device can do at the moment. A finger needs none of it.</summary>
    sealed class Updater(SettingsLegend legend) : Component
    {
        protected override void OnEnabled()
        {
            ControllerManager.OnControllerTypeChanged += ShowDirections;
            ShowDirections(ControllerManager.CurrentControllerType);
        }

        protected override void OnDisabled() => ControllerManager.OnControllerTypeChanged -= ShowDirections;

        protected override void OnUpdate()
        {
            bool isUsable = !ControllerManager.IsTouch && !ModalStack.IsBlocked(legend);
            var focused = ControllerManager.IsUsingPointer ? null : NavigatableBase.currentElement.Alive;
            legend.turnEntry.Active = isUsable;
            legend.focusLegend.Active = isUsable;
            legend.changeEntry.Active = isUsable && focused is { consumesHorizontalMoves: true };
        }

        // The stick does the same as the cross, but one sign is enough.
        void ShowDirections(RealControllerType device) =>
            legend.directions.Show(device is RealControllerType.Joystick ? DPad : UIHorizontal);
    }
}
