using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The picture of an item on its card in the item list. While the item is dragged, the picture leaves the card and
/// follows the pointer on a round plate.
/// </summary>
public sealed class DragableObject : UIObject
{
    const float GhostedAlpha = 0.25f;           // over a slot that shows the item's model
    const float PlacedAlpha = 0.6f;
    const float FadeSeconds = 0.1f, ReturnSeconds = 0.1f;
    const float PlateSize = 152, PictureSize = 112;
    const float TiltDegrees = -10;

    readonly Image plate = new("kit/roundel")
    {
        Size = new(PlateSize), Active = false, IsHitTarget = false,
    };

    readonly Image image = new() { Anchor = Anchors.Fill, IsHitTarget = false };

    UIObject? _canvasRectTransform;
    EquipableItem? _equipableItem;
    Tween? _ghostingTween;
    UIObject? _originalParent;
    int _originalChildIndex;

    public DragableObject() : base("DragableObject")
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;
        Add(plate);
        Add(image);
        Add(new PointerFollower(this));
    }

    /// <summary>The picture that follows the pointer now, or null.</summary>
    public static DragableObject? Dragged { get => field.Alive; private set; }

    /// <summary>Whether the picture follows the pointer now.</summary>
    public bool IsDragging => Dragged == this;

    /// <summary>Shows an item, and from now on pales while the item stands in its only slot.</summary>
    /// <param name="canvasRect">The element in which the picture moves while it is dragged.</param>
    public void Setup(UIObject canvasRect, EquipableItem item)
    {
        _canvasRectTransform = canvasRect;
        _equipableItem = item;
        image.Picture = item.GetSprite();
        SetGhosting(GetRestingAlpha(item.IsPlaced));
        item.placementChanged += SetGhostingOnPlacementChanged;
        item.dragChanged += FollowDrag;
    }

    /// <summary>Lifts the picture off its card.</summary>
    public void BeginDrag()
    {
        if (IsDragging || _canvasRectTransform is null) return;

        SetGhosting(false);
        Dragged = this;
        _originalParent = (UIObject)Parent!;
        _originalChildIndex = SiblingIndex;

        _canvasRectTransform.Add(this);
        Anchor = Anchors.Centre;
        Size = new(PictureSize);
        LocalRotation = Rotations.FromDegrees(0, 0, TiltDegrees);
        LocalScale = ControllerManager.IsTouch ? DragAndDropManager.TouchIconScale : Vector3.One;
        plate.Active = true;
        FollowPointer();
    }

    /// <summary>Puts the picture back on its card.</summary>
    public void Return()
    {
        if (!IsDragging) return;

        Dragged = null;
        plate.Active = false;
        LocalScale = Vector3.One;
        LocalRotation = Quaternion.Identity;
        Anchor = Anchors.Fill;
        Size = Vector2.Zero;
        _originalParent!.Add(this, keepWorldTransform: true);
        SiblingIndex = _originalChildIndex;

        var start = Offset;
        Tween.Run(this, ReturnSeconds, progress => Offset = start * (1 - progress));
        SetGhosting(GetRestingAlpha(_equipableItem!.IsPlaced));
    }

    /// <summary>Fades the picture while the slot under it shows the item's model, or back.</summary>
    public void SetGhosting(bool isGhosted) => SetGhosting(isGhosted ? GhostedAlpha : 1);

    public void SetGhosting(float alpha)
    {
        _ghostingTween?.Stop();
        float start = Alpha;
        _ghostingTween = Tween.Run(this, FadeSeconds, progress => Alpha = float.Lerp(start, alpha, progress));
    }

    void FollowDrag(bool isDragged)
    {
        if (isDragged) BeginDrag();
        else Return();
    }

    void SetGhostingOnPlacementChanged(bool isPlaced)
    {
        if (_equipableItem!.onlyInOneSlot) SetGhosting(GetRestingAlpha(isPlaced));
    }

    float GetRestingAlpha(bool isPlaced) => isPlaced && _equipableItem!.onlyInOneSlot ? PlacedAlpha : 1;

    void FollowPointer()
    {
        if (DragAndDropManager.Instance is not { } manager) return;

        var canvas = _canvasRectTransform!;
        Offset = (manager.PointerPosition - new Vector2(0.5f)) * new Vector2(canvas.Width, canvas.Height);
    }

    /// <summary>Moves the picture after everything else has moved, and lets go of the item in the end.</summary>
    sealed class PointerFollower(DragableObject icon) : Component
    {
        protected override void OnLateUpdate()
        {
            if (icon.IsDragging) icon.FollowPointer();
        }

        protected override void OnDestroyed()
        {
            icon._equipableItem?.placementChanged -= icon.SetGhostingOnPlacementChanged;
            icon._equipableItem?.dragChanged -= icon.FollowDrag;
        }
    }
}
