using Engine;
using static Game.InputActionIds;

namespace Game;

/// <summary>Tells the player which buttons turn the tab, change a setting and do whatever else they can do now.</summary>
sealed class SettingsLegend : Row
{
    public SettingsLegend()
    {
        Spacing = 32;
        Align = Anchors.Left;
        Add(CreateEntry("Settings_Turn_Tab", ScrollTabsJournalBackwards, ScrollTabsJournal));
        Add(CreateEntry("Change", UIHorizontal));
        Add(new Legend());
        Add(new VisibilityUpdater(this));
    }

    static Row CreateEntry(string verb, params int[] actions) => new(verb)
    {
        Spacing = 12, Align = Anchors.Left,
        Children =
        [
            .. actions.Select(static action => new ButtonPrompt(action)),
            new Label(Text.Key(verb)) { Colour = UIColours.Cream, WordWrap = false },
        ],
    };

    /// <summary>Hides the legend from a finger, and what only keys and gamepad do from a mouse.</summary>
    sealed class VisibilityUpdater(SettingsLegend legend) : Component
    {
        protected override void OnUpdate()
        {
            var focused = ControllerManager.IsUsingPointer ? null : NavigatableBase.currentElement.Alive;
            legend.Children[0].Active = !ControllerManager.IsTouch;
            legend.Children[1].Active = focused is { consumesHorizontalMoves: true };
        }
    }
}
