using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the pop-ups that give the player a sheet to read, with a button below it.</summary>
public abstract class StoryPopUpDisplay<T> : PopUpDisplayBase<T> where T : class
{
    const float Top = 90, ButtonGap = 26;

    /// <param name="sheet">What the player reads.</param>
    protected StoryPopUpDisplay(string name, UIObject sheet)
        : this(name, sheet, CreateButton()) { }

    StoryPopUpDisplay(string name, UIObject sheet, TextButton button) : base(name, CreateWindow(sheet, button)) =>
        button.OnSubmit = Confirm;

    static TextButton CreateButton() => new(Text.Key("Continue"))
    {
        IsPrimary = true, Icon = "confirm", Hotkey = new(InputActionIds.UISubmit),
    };

    static UIObject CreateWindow(UIObject sheet, TextButton button) => new()
    {
        Anchor = Anchors.Fill,
        Children =
        [
            new ScreenSheet("Sheet")
            {
                Children =
                [
                    new Column
                    {
                        Anchor = Anchors.Top, Offset = new(0, -Top), Align = Anchors.Top, Spacing = ButtonGap,
                        Children = [sheet, button],
                    },
                ],
            },
        ],
    };
}
