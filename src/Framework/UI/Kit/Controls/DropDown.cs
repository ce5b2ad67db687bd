using Engine;

namespace Framework;

/// <summary>An option picker that opens a modal list below itself, or above if there is no room below.</summary>
public class DropDown : OptionPicker, ISubmitHandler
{
    const float LabelHeight = 44;

    readonly NameText optionLabel = new()
    {
        Anchor = Anchors.Fill, FontSize = 28, MinFontSize = 18, WordWrap = false, Align = Anchors.Left,
    };

    readonly OptionList list = new();

    public DropDown(string name = "") : base(name)
    {
        var arrow = new Image("icons/next") { Size = new(32, 32), LocalAngles = new(0, 0, -90) };
        Size = new(360, 62);
        Add(list);
        Add(new NavigatableElement());
        Add(new Panel
        {
            Kind = PanelKind.Inset, Anchor = Anchors.Fill,
            Children =
            [
                new Row
                {
                    Anchor = Anchors.Fill, Align = Anchors.Left, Padding = new(24, 0, 16, 0), Spacing = 12,
                    Children =
                    [
                        new UIObject { Grow = 1, Height = LabelHeight, ClipsChildren = true, Children = [optionLabel] },
                        arrow,
                    ],
                },
            ],
        });
    }

    /// <summary>Whether the list of options is open.</summary>
    public bool IsExpanded => list.IsOpen;

    /// <summary>Leaves the directions to the focus. The option is chosen from the list.</summary>
    public override void OnMove(MoveEvent e) { }

    protected override void OnValueChanged() => optionLabel.Text = SelectedOption;

    protected override void OnStateChanged() =>
        optionLabel.Colour = State == ControlState.Disabled ? UIColours.FadedInk : UIColours.Ink;

    void ISubmitHandler.OnSubmit()
    {
        if (IsInteractable && Options.Count > 0) list.Open(Options, Value, option => Value = option);
    }
}
