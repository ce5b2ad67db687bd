using Engine;

namespace Game;

/// <summary>Rows below one another, with a bar beside them as soon as there are more than fit.</summary>
public class PaperList : UIObject
{
    const float BarSpace = 44;

    public PaperList(params UIObject[] rows)
    {
        Rows = new() { Align = Anchors.StretchTop, Children = rows };
        Add(View = new ScrollView { Content = Rows, Anchor = Anchors.Fill, Size = new(-BarSpace, 0), Offset = new(-BarSpace / 2, 0) });
        View.VerticalBar = Add(new PaperScrollbar { Anchor = Anchors.StretchRight });
        Add(new Follower(this));
    }

    public ScrollView View { get; }
    public Column Rows { get; }

    /// <summary>Keeps what has the focus in view. A mouse scrolls for itself.</summary>
    sealed class Follower(PaperList list) : Component
    {
        protected override void OnEnabled() => NavigatableElement.onNavigatableSelected += Reveal;
        protected override void OnDisabled() => NavigatableElement.onNavigatableSelected -= Reveal;

        void Reveal(NavigatableElement element)
        {
            bool isInside = element.Object.GetInParents<PaperList>() == list;
            if (isInside && !ControllerManager.IsUsingPointer) list.View.ScrollIntoView((UIObject)element.Object, glides: true);
        }
    }
}
