using Engine;

namespace Game;

/// <summary>An option picker that shows the selected option between a previous and a next arrow.</summary>
public class ArrowPicker : OptionPicker
{
    readonly NameText optionLabel = new() { FontSize = 28, Align = Anchors.Centre, WordWrap = false };

    public ArrowPicker(string name = "") : base(name)
    {
        Size = new(432, 72);
        Add(new NavigatableElement { consumesHorizontalMoves = true });
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 16,
            Children =
            [
                CreateArrow("previous", -1),
                new Panel { Kind = PanelKind.Inset, Height = 62, Grow = 1, Children = [optionLabel] },
                CreateArrow("next", 1),
            ],
        });
    }

    protected override void OnValueChanged() => optionLabel.Text = SelectedOption;

    /// <summary>
    /// Creates the previous or next arrow button of an option picker. Only the mouse and touch can focus it; keys and
    /// sticks step the picker directly.
    /// </summary>
    RoundButton CreateArrow(string icon, int direction) => new(icon)
    {
        OnSubmit = () => Step(direction),
        Navigatable = { navigatableConditional = static () => ControllerManager.IsUsingPointer },
    };
}
