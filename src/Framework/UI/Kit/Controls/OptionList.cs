using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A modal list of options beside a control. It is also an invisible button behind the list, as large as the screen, so
/// that a press beside the list closes it.
/// </summary>
public sealed class OptionList : Button
{
    const float RowHeight = 72, MaxVisibleRows = 6, Margin = 12;

    OptionList()
    {
        Anchor = Anchors.Fill;
        OnSubmit = Destroy;
    }

    /// <summary>
    /// Opens a list below a control, or above it if there is no room below. It lies in front of the rest of the
    /// control's screen, but behind later screens and the focus indicator.
    /// </summary>
    /// <param name="choose">Called with the index of the option that the player chooses.</param>
    public static OptionList Open(UIObject control, IReadOnlyList<Text> options, int selected, Action<int> choose)
    {
        var screen = control.GetInParents<LocalUIManager>() ?? (UIObject)control.Canvas!;
        float height = MathF.Min(options.Count, MaxVisibleRows) * RowHeight + 2 * Margin;
        var bottomLeft = screen.CanvasToLocal(control.LocalToCanvas(control.Rectangle.BottomLeft));
        bool opensUp = bottomLeft.Y - height < screen.Rectangle.Y;

        var popup = new OptionList();
        ListRow[] rows = [.. options.Select(CreateRow)];
        var list = new PaperList(rows) { Anchor = Anchors.Fill, Size = new(-2 * Margin) };
        popup.Add(new Modal());
        popup.Add(new NavigatableGroup
        {
            moveBehavior = new GetNextVerticallyInGroup(), onCancel = new(popup.Destroy),
            defaultElement = rows[selected].Navigatable,
        });
        popup.Add(new Panel("Options")
        {
            Kind = PanelKind.Card, Size = new(control.Width, height), Pivot = default, Children = [list],
            Offset = bottomLeft + new Vector2(0, opensUp ? control.Height : -height),
        });

        screen.Add(popup).LayOut();
        list.View.SnapContentToPositionToBringChildIntoView(rows[selected]);
        return popup;

        ListRow CreateRow(Text option, int index) => new(new BodyText(option))
        {
            IsSelected = index == selected, OnSubmit = () => Choose(index), Navigatable = { InteractionInfo = new() },
        };

        void Choose(int index)
        {
            popup.Destroy();
            choose(index);
        }
    }
}
