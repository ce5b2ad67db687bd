using System.Numerics;
using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// A wheel with the <see cref="ActionIcon"/>s of a shop day, as a second way to them for players with a gamepad. One
/// button opens and closes it, the stick points at an icon, and submit presses that icon. A click or a tap closes it as
/// well.
/// </summary>
sealed class ItemWheel : UIObject
{
    const float Diameter = 456, IconDistance = 176;
    const float scaleUp = 1.3f;                 // of the icon at which the stick points
    const float maxAngleDiff = 30;              // in degrees, between the stick and that icon
    const float sqrDeadzone = 0.4f;             // squared length that the stick's deflection must reach

    readonly Image disc = new("kit/wheel") { Anchor = Anchors.Fill, Active = false, IsHitTarget = false };

    ActionIcon[] items = [];
    ActionIcon? currentItem;

    public ItemWheel() : base(nameof(ItemWheel))
    {
        Size = new(Diameter);
        Icons = new(GameplayEffect.DisplayType.Active, static () => new ActionIcon())
        {
            fadeCanvasGroup = false,
            areItemsInteractable = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen"),
            OnDisplayChanged = Arrange,
        };
        Add(disc).Add(Icons);
        Add(new Controls(this));
    }

    public GameplayEffectDisplayManager Icons { get; }

    public bool IsOpen => disc.Active;

    static InputPlayer Player => InputPlayer.Instance!;

    bool CanOpen => !IsLeaving && ModalStack.AcceptsInput(this) && GameplayEffect.activeEffects.Any(
        static effect => effect.GetData().displayType is GameplayEffect.DisplayType.Active);

    /// <summary>Opens the wheel if there is anything to press, or closes it.</summary>
    void ToggleWheel()
    {
        if (IsOpen) Close();
        else if (CanOpen) Open();
    }

    void Open()
    {
        disc.Active = true;
        UISounds.Play("sound_Popup");

        // Until the wheel closes, the stick moves no focus, and submit does nothing else.
        NavigatableControllerGlobal.Instance!.Enabled = false;
        Player[UISubmit].Subscribe(ButtonJustPressed, SubmitItem);
        Player[UICancel].Subscribe(ButtonJustPressed, Cancel);
    }

    void Close()
    {
        if (!IsOpen) return;

        SelectItem(null);
        disc.Active = false;
        UISounds.Play("sound_Fold");

        NavigatableControllerGlobal.Instance!.Enabled = true;
        Player[UISubmit].Unsubscribe(ButtonJustPressed, SubmitItem);
        Player[UICancel].Unsubscribe(ButtonJustPressed, Cancel);
    }

    void SubmitItem(InputEvent e)
    {
        currentItem?.Press();
        Close();
    }

    void Cancel(InputEvent e) => Close();

    /// <summary>
    /// Follows the stick. A menu that opens over the wheel closes it, as it needs the stick. So does a pointer, which
    /// could not reach the doors behind the icons.
    /// </summary>
    void Follow()
    {
        if (!IsOpen) return;

        if (ModalStack.IsBlocked(this) || Pointer.WentUp(PointerButton.Left))
        {
            Close();
            return;
        }

        var stick = Player.Axis2D(UIHorizontal, UIVertical);
        if (stick.LengthSquared() >= sqrDeadzone) SelectItem(GetClosest(stick));
    }

    void SelectItem(ActionIcon? item)
    {
        if (item == currentItem) return;

        currentItem?.Get<Tooltip>()!.RemoveTooltip();
        SetScale(currentItem, 1);
        currentItem = item;
        if (item is null) return;

        SetScale(item, scaleUp);
        item.Get<Tooltip>()!.ShowTooltipImmediate();
        UISounds.Play("sound_Focus");
    }

    static void SetScale(ActionIcon? item, float scale)
    {
        if (item is null) return;

        Tween.FinishAll(item);          // a bounce would end at the earlier scale
        item.LocalScale = new(scale);
    }

    /// <summary>Returns the icon in a direction from the middle of the wheel, or null if none is near enough.</summary>
    ActionIcon? GetClosest(Vector2 direction)
    {
        ActionIcon? closest = null;
        float smallestAngle = maxAngleDiff;
        foreach (var item in items)
        {
            float cosine = Vector2.Dot(Vector2.Normalize(direction), Vector2.Normalize(item.Offset));
            float angle = float.RadiansToDegrees(MathF.Acos(Math.Clamp(cosine, -1, 1)));
            if (angle > smallestAngle || (angle == smallestAngle && closest is not null)) continue;

            closest = item;
            smallestAngle = angle;
        }

        return closest;
    }

    /// <summary>Places the icons on a circle, clockwise from the top.</summary>
    void Arrange()
    {
        items = [.. disc.Children.OfType<ActionIcon>().Where(static icon => icon.Active)];
        if (!items.Contains(currentItem)) SelectItem(null);

        for (int i = 0; i < items.Length; i++)
        {
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / items.Length);
            items[i].Offset = IconDistance * new Vector2(sine, cosine);
        }
    }

    /// <summary>Lets the player open the wheel while the HUD is shown, and steer it.</summary>
    sealed class Controls(ItemWheel wheel) : Component
    {
        protected override void OnEnabled()
        {
            Player[ItemWheelRight].Subscribe(ButtonJustPressed, Toggle);
            ControllerManager.OnControllerTypeChanged += CheckDevice;
            GameplayActionInspector.OnClick += CloseAfterClick;
        }

        protected override void OnDisabled()
        {
            Player[ItemWheelRight].Unsubscribe(ButtonJustPressed, Toggle);
            ControllerManager.OnControllerTypeChanged -= CheckDevice;
            GameplayActionInspector.OnClick -= CloseAfterClick;
            wheel.Close();
        }

        protected override void OnUpdate() => wheel.Follow();

        void Toggle(InputEvent e) => wheel.ToggleWheel();

        /// <summary>Closes the wheel if the gamepad that opened it was unplugged.</summary>
        void CheckDevice(RealControllerType type)
        {
            bool wasOnGamepad = LastController.Kind is ControllerKind.Joystick;
            if (wasOnGamepad && type is not RealControllerType.Joystick) wheel.Close();
        }

        // A hotkey presses an icon without the wheel.
        void CloseAfterClick(int hash) => wheel.Close();
    }
}
