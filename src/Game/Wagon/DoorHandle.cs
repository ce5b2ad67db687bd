using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component that lets the player use a waiting door, on an object that is active only while the door waits. A tap
/// on the object's collider uses the door, and so does the <see cref="DoorPrompt"/> that it shows over it.
/// </summary>
/// <param name="verb">What using the door does, in one word.</param>
/// <param name="focusPriority">The rank of the prompt when a default focus is picked; lowest wins.</param>
sealed class DoorHandle(Text verb, int focusPriority) : Component, IClickHandler, IHoverHandler
{
    DoorPrompt? prompt;

    /// <summary>
    /// Adds the door's button to a layer of the UI. Call it while the scene is built, so that the button's pictures are
    /// rasterized behind the loading screen.
    /// </summary>
    public void AddPrompt(UIObject layer) => prompt = layer.Add(new DoorPrompt(Object, verb)
    {
        OnSubmit = UseDoor,
        Navigatable = { Priority = focusPriority },
    });

    protected override void OnEnabled() => prompt?.Show();
    protected override void OnDisabled() => prompt.Alive?.Hide();
    protected override void OnDestroyed() => prompt.Alive?.Destroy();

    void IClickHandler.OnPointerClick(PointerEvent e)
    {
        if (e.Button is PointerButton.Left && !ViewDraggingInteractionManager.IsDraggingView) UseDoor();
    }

    void IHoverHandler.OnPointerEnter(PointerEvent e) => prompt?.IsDoorHovered = true;
    void IHoverHandler.OnPointerExit(PointerEvent e) => prompt?.IsDoorHovered = false;

    void UseDoor()
    {
        Object.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());      // an effect may wait for it
        Object.GetInParents<BookShopDoor>()!.Use();
    }
}
