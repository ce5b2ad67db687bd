using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Base class of components that let a pointer paint the <see cref="Bookshelf"/> on their object.</summary>
public abstract class BookshelfControllerPointerBased(RealControllerType device) : DeviceSpecificController(device)
{
    /// <summary>A condition that must hold for any input to act.</summary>
    public Conditional conditional = new();

    /// <summary>Where the pointer meets the books: a distance along the object's forward axis, in metres.</summary>
    public float planeOffset;

    // Whether the current press began on the shelves' side, and not on a button or in a menu.
    bool isStroke;

    protected Bookshelf Bookshelf { get; private set; } = null!;

    /// <summary>Whether the pointer was pressed in this frame.</summary>
    protected abstract bool HasPressBegun { get; }

    /// <summary>Returns the point of the shelves' plane under a screen point in pixels.</summary>
    public Vector3 GetWorldPoint(Vector2 screenPoint)
    {
        if (Bookshelf.TryGetWorldPoint(screenPoint, planeOffset, out var point)) return point;

        Log.Warning("No Hit");
        return MainCamera.camera?.FromViewport(new(screenPoint / Screen.Size, 0)) ?? Vector3.Zero;
    }

    /// <summary>Handles this frame's input for putting books in.</summary>
    protected abstract void SubmitButtonLogic();

    /// <summary>Handles this frame's input for taking books back.</summary>
    protected abstract void ClearButtonLogic();

    protected override void OnCreated()
    {
        Bookshelf = Object.Get<Bookshelf>()!;
        base.OnCreated();
    }

    protected override void OnEnabled() => conditional.Setup();

    protected override void OnDisabled()
    {
        conditional.Dispose();
        isStroke = false;
    }

    // Late, so that the first press of a device, which enables its controller during the update, paints too.
    protected override void OnLateUpdate()
    {
        if (HasPressBegun) isStroke = PointerEvents.Hovered is not UIObject && !PointerEvents.IsMisclick;
        isStroke &= Bookshelf.Interactable && conditional.Evaluate() && ModalStack.AcceptsInput(Object);
        if (!isStroke) return;

        SubmitButtonLogic();
        ClearButtonLogic();
    }
}
