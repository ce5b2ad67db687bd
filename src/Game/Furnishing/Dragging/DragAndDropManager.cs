using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Knows where the item in hand is drawn: at the pointer or, so that no finger hides it, at a fixed place for touch.
/// </summary>
public sealed class DragAndDropManager : Component
{
    /// <summary>The element at whose centre a dragged item is drawn under touch.</summary>
    public required UIObject targetRect;

    /// <summary>The scale of an item that is dragged by touch.</summary>
    public float touchIconScale = 1.3f;

    Vector2 _pointerPosition;

    /// <summary>The manager of the furnishing screen, or null before there is one.</summary>
    public static DragAndDropManager? Instance { get => field.Alive; private set; }

    internal static Vector3 TouchIconScale => new(Instance?.touchIconScale ?? 1);

    /// <summary>Where the item in hand is drawn, from (0, 0) at the bottom left of the screen to (1, 1).</summary>
    public Vector2 PointerPosition =>
        ControllerManager.IsTouch ? targetRect.GetViewportBounds().Centre : _pointerPosition;

    /// <param name="position">In pixels from the bottom left of the window.</param>
    public void SetPointerPositionFromScreenSpace(Vector3 position) =>
        _pointerPosition = new Vector2(position.X, position.Y) / Screen.Size;

    protected override void OnCreated() => Instance = this;
}
