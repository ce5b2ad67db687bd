using System.Numerics;
using Engine;

namespace Framework;

/// <summary>An option picker that opens a modal list below itself, or above if there is no room below.</summary>
public class DropDown : OptionPicker, ISubmitHandler
{
    const float RowHeight = 72, MaxVisibleRows = 6, Margin = 12, LabelHeight = 44;

    readonly NameText optionLabel = new()
    {
        Anchor = Anchors.Fill, FontSize = 28, MinFontSize = 18, WordWrap = false, Align = Anchors.Left,
    };

    UIObject? popup;

    public DropDown(string name = "") : base(name)
    {
        var arrow = new Image("icons/next") { Size = new(32, 32), LocalAngles = new(0, 0, -90) };
        Size = new(360, 62);
        Add(new ListCloser(this));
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
    public bool IsExpanded => popup.Exists();

    /// <summary>Leaves the directions to the focus. The option is chosen from the list.</summary>
    public override void OnMove(MoveEvent e) { }

    protected override void OnValueChanged() => optionLabel.Text = SelectedOption;

    protected override void OnStateChanged() =>
        optionLabel.Colour = State == ControlState.Disabled ? UIColours.FadedInk : UIColours.Ink;

    void ISubmitHandler.OnSubmit()
    {
        if (!IsInteractable || Options.Count == 0) return;
        if ((GetInParents<LocalUIManager>() ?? (UIObject?)Canvas) is { } screen) Open(screen);
    }

    /// <summary>
    /// Opens the list of options in front of the rest of its screen, but behind later screens and the focus indicator.
    /// </summary>
    void Open(UIObject screen)
    {
        Close();

        float height = MathF.Min(Options.Count, MaxVisibleRows) * RowHeight + 2 * Margin;
        var bottomLeft = screen.CanvasToLocal(LocalToCanvas(Rectangle.BottomLeft));
        bool opensUp = bottomLeft.Y - height < screen.Rectangle.Y;

        ListRow[] rows = [.. Options.Select(CreateRow)];
        var list = new PaperList(rows) { Anchor = Anchors.Fill, Size = new(-2 * Margin) };
        popup = screen.Add(new Backdrop(Close)
        {
            Components =
            [
                new Modal(),
                new NavigatableGroup
                {
                    moveBehavior = new GetNextVerticallyInGroup(), onCancel = new(Close),
                    defaultElement = rows[Value].Navigatable,
                },
            ],
            Children =
            [
                new Panel("Options")
                {
                    Kind = PanelKind.Card, Size = new(Width, height), Pivot = default, Children = [list],
                    Offset = bottomLeft + new Vector2(0, opensUp ? Height : -height),
                },
            ],
        });

        popup.LayOut();
        list.View.SnapContentToPositionToBringChildIntoView(rows[Value]);
    }

    ListRow CreateRow(Text option, int index) =>
        new(new BodyText(option)) { IsSelected = index == Value, OnSubmit = () => Choose(index) };

    void Choose(int index)
    {
        Close();
        Value = index;
    }

    void Close()
    {
        popup?.Destroy();
        popup = null;
    }

    /// <summary>Closes a drop-down's list when the drop-down is deactivated, as the list is not its child.</summary>
    sealed class ListCloser(DropDown dropDown) : Component
    {
        protected override void OnDisabled() => dropDown.Close();
    }

    /// <summary>
    /// An invisible full-screen button behind a drop-down's list, so that a press beside the list closes it.
    /// </summary>
    sealed class Backdrop : Button
    {
        public Backdrop(Action close)
        {
            Anchor = Anchors.Fill;
            OnSubmit = close;
        }
    }
}
