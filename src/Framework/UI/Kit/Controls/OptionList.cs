using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A component that can open a modal list of options beside its control. The list closes when the control disappears.
/// </summary>
public sealed class OptionList : Component
{
    const float RowHeight = 72, MaxVisibleRows = 6, Margin = 12;

    Button? popup;

    public bool IsOpen => popup.Exists();

    /// <summary>
    /// Opens the list below the control, or above it if there is no room below. It lies in front of the rest of the
    /// control's screen, but behind later screens and the focus indicator.
    /// </summary>
    /// <param name="choose">Called with the index of the option that the player chooses.</param>
    public void Open(IReadOnlyList<Text> options, int selected, Action<int> choose)
    {
        Close();

        var control = (UIObject)Object;
        var screen = control.GetInParents<LocalUIManager>() ?? (UIObject)control.Canvas!;
        float height = MathF.Min(options.Count, MaxVisibleRows) * RowHeight + 2 * Margin;
        var bottomLeft = screen.CanvasToLocal(control.LocalToCanvas(control.Rectangle.BottomLeft));
        bottomLeft.X = MathF.Max(bottomLeft.X, screen.Rectangle.X + Margin);   // the control may be half out of view
        bool opensUp = bottomLeft.Y - height < screen.Rectangle.Y;

        ListRow[] rows = [.. options.Select(CreateRow)];
        var list = new PaperList(rows) { Anchor = Anchors.Fill, Size = new(-2 * Margin) };

        // An invisible button as large as the screen, so that a press beside the list closes it.
        popup = screen.Add(new Button
        {
            Anchor = Anchors.Fill, OnSubmit = Close,
            Components =
            [
                new Modal(),
                new NavigatableGroup
                {
                    moveBehavior = new GetNextVerticallyInGroup(), onCancel = new(Close),
                    defaultElement = rows[selected].Navigatable,
                },
            ],
            Children =
            [
                new Panel("Options")
                {
                    Kind = PanelKind.Card, Size = new(control.Width, height), Pivot = default, Children = [list],
                    Offset = bottomLeft + new Vector2(0, opensUp ? control.Height : -height),
                },
            ],
        });

        popup.LayOut();
        list.View.SnapContentToPositionToBringChildIntoView(rows[selected]);

        ListRow CreateRow(Text option, int index) => new(new BodyText(option))
        {
            IsSelected = index == selected, OnSubmit = () => Choose(index), Navigatable = { InteractionInfo = new() },
        };

        void Choose(int index)
        {
            Close();
            choose(index);
        }
    }

    protected override void OnDisabled() => Close();

    void Close() => popup?.Destroy();
}
