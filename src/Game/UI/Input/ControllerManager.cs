using System.Numerics;
using Engine;

namespace Game;

/// <summary>Devices that play differently, with the numbers that content stores. Each is a bit, for whoever serves several.</summary>
[Flags]
public enum RealControllerType { None = 0, KeyboardAndMouse = 1, Joystick = 4, Touch = 8 }

/// <summary>Knows which device the player has in hand: the one that was pressed last. The others keep still meanwhile.</summary>
public static class ControllerManager
{
    [CarriedOver("the hands stay where they are")] static bool isOnKeys;
    static Vector2 pointer;

    /// <summary>With the new kind.</summary>
    public static event Action<RealControllerType>? OnControllerTypeChanged;

    [field: CarriedOver("the hands stay where they are")]
    public static RealControllerType CurrentControllerType { get; private set; } = RealControllerType.KeyboardAndMouse;

    public static bool IsGamePad => CurrentControllerType is RealControllerType.Joystick;
    public static bool IsTouch => CurrentControllerType is RealControllerType.Touch;

    /// <summary>The player points at things, and needs no focus to find them. Keys lead the focus as a gamepad does, until the mouse stirs.</summary>
    public static bool IsUsingPointer => !IsGamePad && !isOnKeys;

    /// <summary>A step of the start. No key or button does anything before the first scene stands.</summary>
    public static void Setup()
    {
        SetInput(isOn: false);
        ApplyProfile();
        LocalizationManager.onLanguageChanged += ActionRichTextTranslator.UpdateReplacementPairs;
        GameInitializerManaged.OnApplicationInitialized += FollowLock;
        GameInitializerManaged.OnUpdate += Decide;
    }

    public static void SetController(RealControllerType type)
    {
        if (type == CurrentControllerType) return;
        CurrentControllerType = type;
        isOnKeys = false;
        ApplyProfile();
        SetToggles();
        OnControllerTypeChanged.InvokeSafely(type, nameof(ControllerManager));
    }

    static void Decide()
    {
        if (SceneLoader.isLoadingScene) return;
        bool hadFocus = !IsUsingPointer;
        if (InputPlayer.Instance!.AnyWentDown) SetController(InHand());
        else if (IsGamePad && Gamepad.Connected.Count == 0) SetController(RealControllerType.KeyboardAndMouse);     // unplugged
        bool isLedByKeys = !IsGamePad && LastController.Kind is ControllerKind.Keyboard && Pointer.Position == pointer && (hadFocus || AsksForFocus());
        pointer = Pointer.Position;
        if (isLedByKeys == isOnKeys) return;
        isOnKeys = isLedByKeys;
        ShowPointer();
    }

    /// <summary>With an arrow, or by submitting while the pointer is over nothing.</summary>
    static bool AsksForFocus() =>
        InputPlayer.Instance!.Axis2D(InputActionIds.UIHorizontal, InputActionIds.UIVertical) != default
        || InputPlayer.Instance[InputActionIds.UISubmit].WentDown && NavigatableBase.currentElement is not { Selected: true };

    static void ShowPointer() => PointerEvents.IsEnabled = Cursor.IsVisible = IsUsingPointer;

    static RealControllerType InHand() =>
        Touches.Count > 0 ? RealControllerType.Touch
        : LastController.Kind is ControllerKind.Joystick ? RealControllerType.Joystick
        : RealControllerType.KeyboardAndMouse;

    static void ApplyProfile()
    {
        Log.Message($"[ControllerManager]Using {(CurrentControllerType is RealControllerType.KeyboardAndMouse ? "Keyboard & Mouse" : CurrentControllerType)}");
        ShowPointer();
        ChooseMouseMap();
        ActionRichTextTranslator.UpdateReplacementPairs();
    }

    /// <summary>From the end of the start on, content decides when the player has to wait.</summary>
    static void FollowLock()
    {
        SetToggles();
        _ = ActionRichTextTranslator.Prepare();
        var isLocked = new ScriptableCondition { conditionContainer = CMSManager.Get<ScriptableConditionContainer>("condition_IsInputLocked") };
        new Conditional { condition = isLocked }.Setup(static isLocked => SetInput(!isLocked));
    }

    static void SetInput(bool isOn)
    {
        foreach (var map in InputPlayer.Instance!.Maps) map.Enabled = isOn;
        if (isOn) ChooseMouseMap();
    }

    /// <summary>While another device is in use, a click does nothing but take the game back.</summary>
    static void ChooseMouseMap()
    {
        int layout = CurrentControllerType is RealControllerType.KeyboardAndMouse ? InputPlayer.DefaultLayout : InputPlayer.DisabledLayout;
        foreach (var map in InputPlayer.Instance!.Maps)
            if (map.Controller is ControllerKind.Mouse) map.Enabled = map.Layout == layout;
    }

    /// <summary>Tells content. Being on a gamepad and being on a keyboard exclude each other there.</summary>
    static void SetToggles()
    {
        CMSManager.Get<ScriptableToggle>(IsGamePad ? "toggle_IsGamepad" : "toggle_IsKeyboard").SetState(true);
        if (!IsGamePad) CMSManager.Get<ScriptableToggle>("toggle_IsTouch").SetState(IsTouch);
    }
}
