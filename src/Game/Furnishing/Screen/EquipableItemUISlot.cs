using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The card of one of the player's items on the furnishing screen. It shows the item's picture, what the item is good
/// for, and whether it is new or placed, and the item can be picked up from it.
/// </summary>
public sealed class EquipableItemUISlot : CardButton, IDraggableSource, IDragHandler
{
    const float FadeSeconds = 0.25f;
    const float IconSize = 34, CheckmarkSize = 44;
    const float BackdropAlpha = 0.28f;

    public static readonly Vector2 CardSize = new(200, 172);

    readonly Image backdrop;
    readonly Image checkmark = new("kit/check-on")
    {
        Anchor = Anchors.TopRight, Offset = new(-8, -2), Size = new(CheckmarkSize), IsHitTarget = false, Active = false,
    };

    readonly DragableObject dragableObject = new();
    readonly NameText title;

    /// <param name="canvasRoot">The element in which the picture moves while the item is dragged.</param>
    public EquipableItemUISlot(EquipableItem item, UIObject canvasRoot)
        : base(new UIObject { Anchor = Anchors.Fill }, item.name)
    {
        EquipableItem = item;
        Size = CardSize;
        backdrop = new(item.GetSprite())
        {
            Anchor = Anchors.Fill, Alpha = BackdropAlpha, IsHitTarget = false, Active = false,
        };
        title = new(Text.Computed(item.GetTitle))
        {
            FontSize = 24, Align = Anchors.Top, Hyphenator = LocalizationManager.HyphenateTitle,
        };

        Content.Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Spacing = 2, Padding = new(8, 10, 8, 12),
            Children = [new UIObject { Grow = 1, Children = [backdrop, dragableObject] }, title],
        });
        Content.Add(new Column
        {
            Anchor = Anchors.TopLeft, Offset = new(10, -8), Spacing = 4,
            Children =
            [
                .. from attribute in item.GetAttributes()
                   where attribute.UseAsItemIcon
                   select attribute.CreateIcon(IconSize),
            ],
        });
        Content.Add(checkmark);
        var badge = Content.Add(new NewBadge(Text.Key("New")) { Anchor = Anchors.TopRight, Offset = new(20, 18) });

        Add(new NewableEquipableItem(item)
        {
            onNew = () => badge.Active = true,
            onNotNew = () => badge.Active = false,
        });
        Add(new PlacementListener(this));
        Add(new SlotDragControllerMouseKeyboard());
        Add(new UISlotDragControllerJoystick(this));

        dragableObject.Setup(canvasRoot, item);

        var focus = this.Navigatable;
        focus.onVariableAction.Active = true;
        focus.submitBehavior = new SelectSlotForItemInHand();
        focus.onSelected += Select;
        focus.onDeselected += Deselect;
    }

    public EquipableItem EquipableItem { get; }

    /// <summary>Whether the item is in the player's hand, which leaves an empty place on the card.</summary>
    public bool IsInHand
    {
        get;
        set
        {
            field = value;
            backdrop.Active = value;
            title.Colour = value ? UIColours.FadedInk : UIColours.Ink;
            RequestRedraw();
        }
    }

    EquipableItem? IDraggableSource.myItem { get => EquipableItem; set { } }

    protected override string FacePicture => "kit/button-secondary";

    /// <summary>Shows the card if a mask lets its item be listed.</summary>
    public void OnAttributeMaskChanged(IReadOnlyList<BoostableAttribute> mask) =>
        Active = CustomizationUIManager.Lists(EquipableItem, mask);

    void IDragHandler.OnDrag(PointerEvent e)
    {
        // The card gets the drags that would otherwise scroll the list.
        bool isSwipe = ControllerManager.IsTouch && !IDraggableSource.isDragging;
        if (isSwipe) GetInParents<ScrollView>()?.Dispatch<IDragHandler>(view => view.OnDrag(e));
    }

    protected override void Draw(UIBatcher batcher)
    {
        if (IsInHand) batcher.Draw("kit/panel-inset", Rectangle, Colour.White);
        else base.Draw(batcher);
    }

    void Select()
    {
        if (!IDraggableSource.isDragging) ((IDraggableSource)this).Select();
    }

    void Deselect()
    {
        if (!IDraggableSource.isDragging) ((IDraggableSource)this).Deselect();
    }

    void ShowCheckmark(bool isPlaced)
    {
        bool show = isPlaced && EquipableItem._showCheckmark;
        if (show == (checkmark is { Active: true, IsLeavingSelf: false })) return;

        Tween.StopAll(checkmark);
        if (show) checkmark.FadeIn(FadeSeconds);
        else checkmark.FadeOut(FadeSeconds);
    }

    /// <summary>Keeps a card's tick up to date, also while the card is hidden.</summary>
    sealed class PlacementListener(EquipableItemUISlot card) : Component
    {
        protected override void OnCreated()
        {
            card.EquipableItem.placementChanged += card.ShowCheckmark;
            card.ShowCheckmark(card.EquipableItem.IsPlaced);
        }

        protected override void OnDestroyed()
        {
            card.EquipableItem.placementChanged -= card.ShowCheckmark;
            card.dragableObject.Destroy();          // during a drag it is elsewhere on the screen
        }
    }
}
