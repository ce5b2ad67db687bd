using Engine;
using Framework;

namespace Game;

/// <summary>The stocking screen's button that opens the shop. A tag on it names the place.</summary>
public sealed class StockingScreenContinueButton : TextButton
{
    readonly NameText locationNameTarget = new() { FontSize = 24, WordWrap = false };

    public StockingScreenContinueButton() : base(Text.Key("Stocking_Open_Shop"))
    {
        IsPrimary = true;
        Icon = "next";
        OnSubmit = StockingScreen.LoadLocation;

        // On the shelves, the button that would submit puts a book there. Beside the focus's corners, none covers it.
        var prompt = Add(new ButtonPrompt(InputActionIds.UISubmit)
        {
            Anchor = Anchors.Left, Pivot = new(1, 0.5f), Offset = new(-24, 0), IgnoresLayout = true,
        });
        prompt.ShowWhile(() => this.Navigatable.Selected && !ControllerManager.IsUsingPointer);
        this.Navigatable.ignoresRepeatedSubmit = true;
        Add(new Tag(locationNameTarget)
        {
            Anchor = Anchors.TopRight, Pivot = new(1, 0.25f), Offset = new(-12, 0), IgnoresLayout = true,
        });
    }

    public void DisplayLocationName(LocationTemplate? location) =>
        locationNameTarget.Text = location is null ? Text.None : Text.Computed(location.GetName);
}

/// <summary>The stocking screen's button that goes back to the map, also on the cancel button.</summary>
public sealed class StockingScreenBackToMapButton : TextButton
{
    public StockingScreenBackToMapButton() : base(Text.Key("Stocking_To_Map"))
    {
        Icon = "back";
        OnSubmit = StockingScreen.BackToMap;
        Add(new HotkeySubmitBehaviour(InputActionIds.UICancel));

        // On the upper edge: beside the caption, a long key name would leave no room for the screen's other prompts.
        Add(new ButtonPrompt(InputActionIds.UICancel)
        {
            Anchor = Anchors.TopLeft, Pivot = new(0, 0.3f), Offset = new(-8, 0), IgnoresLayout = true,
        });
    }

    protected override string PressSound => "sound_Back";
}
