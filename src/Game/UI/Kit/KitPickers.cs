/*
 * Lets the player choose one of several options, by stepping with arrows or by picking from a
 * list. Both pickers show the selected option in a label that OnValueChanged refreshes. The arrows
 * call Step, while DropDown builds a new list on each submit, adds it to the canvas instead of to
 * itself, and holds it in a field until Close destroys it.
 */
using Engine;

namespace Game;

/// <summary>Options to leaf through with two arrows.</summary>
public class ArrowPicker : OptionPicker
{
    readonly NameText shown = new() { FontSize = 28, Align = Anchors.Centre, WordWrap = false };

    public ArrowPicker(string name = "") : base(name)
    {
        Size = new(432, 72);
        Add(new NavigatableElement { consumesHorizontalMoves = true });
        Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 16,
            Children =
            [
                Arrow("previous", -1),
                new Panel { Kind = PanelKind.Inset, Height = 62, Grow = 1, Children = [shown] },
                Arrow("next", 1),
            ],
        });
    }

    protected override void OnValueChanged() => shown.Text = SelectedOption;

    /// <summary>For the pointer: a stick turns the picker itself.</summary>
    RoundButton Arrow(string icon, int direction) =>
        new(icon) { OnSubmit = () => Step(direction), Navigatable = { navigatableConditional = static () => ControllerManager.IsUsingPointer } };
}

/// <summary>Options in a list that opens below, or above where there is no room.</summary>
public class DropDown : OptionPicker, ISubmitHandler
{
    const float RowHeight = 72, MostRows = 6, Margin = 12;

    readonly NameText shown = new() { FontSize = 28, WordWrap = false };
    UIObject? list;

    public DropDown(string name = "") : base(name)
    {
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
                    // The empty object with Grow takes up the spare width and so pushes the arrow
                    // to the right edge.
                    Anchor = Anchors.Fill, Align = Anchors.Left, Padding = new(24, 0, 16, 0),
                    Children = [shown, new UIObject { Grow = 1 }, new Image("icons/next") { Size = new(32, 32), LocalAngles = new(0, 0, -90) }],
                },
            ],
        });
    }

    protected override void OnValueChanged() => shown.Text = SelectedOption;
    protected override void OnStateChanged() => shown.Colour = State == ControlState.Disabled ? UIColours.FadedInk : UIColours.Ink;

    void ISubmitHandler.OnSubmit()
    {
        if (!IsInteractable || Canvas is not { } canvas) return;
        // The field holds one list, so an earlier one has to go before it is overwritten; Close
        // could no longer reach it afterwards.
        Close();
        // Three options give 3 * 72 + 24 = 240. Ten are capped at six rows, 6 * 72 + 24 = 456, and
        // the others are reached by scrolling.
        float height = MathF.Min(Options.Count, MostRows) * RowHeight + 2 * Margin;
        var corner = canvas.CanvasToLocal(LocalToCanvas(Rectangle.BottomLeft));
        // Y grows upwards: with the lower edge of the picker 200 above that of the canvas, a list
        // of 240 would end at -40, so it opens above.
        bool opensUp = corner.Y - height < canvas.Rectangle.Y;
        // Value must be a valid index into Options, as the selected row gets the first focus.
        ListRow[] rows = [.. Options.Select(MakeRow)];
        var all = new PaperList(rows) { Anchor = Anchors.Fill, Size = new(-2 * Margin) };
        list = canvas.Add(new Backdrop(Close)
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
                    Kind = PanelKind.Card, Size = new(Width, height), Pivot = default, Children = [all],
                    Offset = corner + new System.Numerics.Vector2(0, opensUp ? Height : -height),
                },
            ],
        });
        // The layout gives the rows their places, which the scroll to the selected row depends on.
        list.LayOut();
        all.View.ScrollIntoView(rows[Value]);
    }

    ListRow MakeRow(Text option, int index) => new(new BodyText(option)) { IsSelected = index == Value, OnSubmit = () => Choose(index) };

    void Choose(int index)
    {
        // Closing first means that the list is already gone when the change of Value is handled.
        Close();
        Value = index;
    }

    /// <summary>
    /// Does nothing when no list is open, so submitting and disabling can call it unconditionally.
    /// </summary>
    void Close()
    {
        list?.Destroy();
        list = null;
    }

    /// <summary>Closes a drop-down's list when the drop-down is deactivated, as the list is not its child.</summary>
    sealed class ListCloser(DropDown dropDown) : Component
    {
        protected override void OnDisabled() => dropDown.Close();
    }

    /// <summary>Pressing beside the list closes it.</summary>
    sealed class Backdrop : Button
    {
        public Backdrop(Action close) => (Anchor, OnSubmit) = (Anchors.Fill, close);
    }
}
