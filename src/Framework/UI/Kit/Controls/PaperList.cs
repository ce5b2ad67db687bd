using Engine;

namespace Framework;

/// <summary>A vertically scrolling list of rows, with a scrollbar that appears when they do not all fit.</summary>
public class PaperList : UIObject
{
    /// <summary>The width that the list keeps free for its scrollbar, on the right of the rows.</summary>
    public const float ScrollbarSpace = 44;

    public PaperList(params UIObject[] rows)
    {
        Rows = new() { Align = Anchors.StretchTop, Children = rows };
        View = Add(new ScrollView
        {
            Content = Rows, Anchor = Anchors.Fill, Size = new(-ScrollbarSpace, 0), Offset = new(-ScrollbarSpace / 2, 0),
        });
        View.VerticalBar = Add(new PaperScrollbar { Anchor = Anchors.StretchRight });
        Add(new ScrollToFocus(this));
    }

    public ScrollView View { get; }
    public Column Rows { get; }

    /// <summary>Scrolls a list so that its focused row is visible, unless the player uses the pointer.</summary>
    sealed class ScrollToFocus(PaperList list) : Component
    {
        protected override void OnEnabled() => NavigatableElement.onNavigatableSelected += OnSelected;
        protected override void OnDisabled() => NavigatableElement.onNavigatableSelected -= OnSelected;

        void OnSelected(NavigatableElement element)
        {
            bool isInList = element.Object.GetInParents<PaperList>() == list;
            if (!isInList || ControllerManager.IsUsingPointer) return;
            list.View.ScrollIntoView((UIObject)element.Object, animate: true);
        }
    }
}
