using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component that lets the player use a waiting door, on an object that is active only while the door waits. A tap
/// on the object's collider uses the door, and so does the <see cref="DoorPrompt"/> that it shows over it.
/// </summary>
sealed class DoorHandle : Component, IClickHandler, IHoverHandler
{
    readonly DoorPrompt prompt;

    /// <param name="handle">The object that the component is for. The prompt takes its name.</param>
    /// <param name="verb">What using the door does, in one word.</param>
    /// <param name="focusPriority">The rank of the prompt when a default focus is picked; lowest wins.</param>
    public DoorHandle(SceneObject handle, Text verb, int focusPriority)
    {
        // Added while the scene is built, so that its pictures are rasterized behind the loading screen.
        prompt = UIManager.GetScreen<LocationUIManager>().DoorLayer.Add(new DoorPrompt(handle, verb)
        {
            OnSubmit = UseDoor,
            Navigatable = { Priority = focusPriority },
        });
    }

    protected override void OnEnabled() => prompt.Show();

    protected override void OnDisabled()
    {
        if (prompt.Exists()) prompt.Hide();
    }

    protected override void OnDestroyed() => prompt.Alive?.Destroy();

    void IClickHandler.OnPointerClick(PointerEvent e)
    {
        if (e.Button is PointerButton.Left && !ViewDraggingInteractionManager.IsDraggingView) UseDoor();
    }

    void IHoverHandler.OnPointerEnter(PointerEvent e) => prompt.IsDoorHovered = true;
    void IHoverHandler.OnPointerExit(PointerEvent e) => prompt.IsDoorHovered = false;

    void UseDoor()
    {
        Object.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());      // an effect may wait for it
        Object.GetInParents<BookShopDoor>()!.Use();
    }
}
