using Engine;

namespace Framework;

/// <summary>Lets the focused object move a scrollbar with up and down, for a text that has no rows to focus.</summary>
public sealed class NavigatableVerticalScrollBar : Component, IMoveAction, IContentComponent
{
    /// <summary>The scrollbar that is moved. By default the object itself.</summary>
    public Scrollbar? Scrollbar { get; set; }

    public void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Up or MoveDirection.Down) Scrollbar?.OnMove(e);
    }

    protected override void OnCreated()
    {
        Scrollbar ??= Object as Scrollbar;
        if (Scrollbar is null) Log.Error($"[{this}] has no scrollbar to move");
    }
}
