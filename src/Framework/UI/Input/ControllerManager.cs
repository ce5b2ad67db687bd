using System.Numerics;
using Engine;
using static Framework.InputActionIds;

namespace Framework;

/// <summary>
/// The kinds of input device that the game tells apart. Content stores the numbers, which combine as flags.
/// </summary>
[Flags]
public enum RealControllerType { None = 0, KeyboardAndMouse = 1, Joystick = 4, Touch = 8 }

/// <summary>
/// Tracks which kind of input device the player pressed last, and adapts the cursor, the mouse bindings and the button
/// glyphs to it. Also turns all input actions off while the game's content asks for an input lock.
/// </summary>
public static class ControllerManager
{
    [CarriedOver("the player keeps using the same device")] static bool isNavigatingByKeys;
    static Vector2 previousPointerPosition;
    static bool isInputEnabled;
    static bool wasLoadingScene = true;         // in the last frame

    /// <summary>Raised with the new kind of input device when the player switches devices.</summary>
    public static event Action<RealControllerType>? OnControllerTypeChanged;

    /// <summary>
    /// Raised when the player switches to another device or to a gamepad of another family, once all texts show its
    /// buttons.
    /// </summary>
    public static event Action? OnControllerChanged;

    /// <summary>Raised when the button glyphs for texts were rebuilt, before the labels show them.</summary>
    public static event Action? OnReplacementPairsUpdated;

    [field: CarriedOver("the player keeps using the same device")]
    public static RealControllerType CurrentControllerType { get; private set; } = RealControllerType.KeyboardAndMouse;

    public static bool IsGamePad => CurrentControllerType is RealControllerType.Joystick;
    public static bool IsTouch => CurrentControllerType is RealControllerType.Touch;

    /// <summary>
    /// Whether the player uses the mouse or touch. False with a gamepad, and from the first keyboard navigation
    /// until the mouse moves.
    /// </summary>
    public static bool IsUsingPointer => !IsGamePad && !isNavigatingByKeys;

    static bool IsKeyboardAndMouse => CurrentControllerType is RealControllerType.KeyboardAndMouse;

    /// <summary>
    /// The start-up step that begins device tracking. Input actions stay off until start-up has finished.
    /// </summary>
    public static void Setup()
    {
        SetInputEnabled(false);
        ApplyProfile();
        LocalizationManager.onLanguageChanged += ActionRichTextTranslator.UpdateReplacementPairs;
        GameInitializerManaged.OnApplicationInitialized += OnApplicationInit;
        GameInitializerManaged.OnUpdate += Update;
    }

    /// <summary>
    /// Makes a kind of input device the current one and announces the change. Does nothing if it already is.
    /// </summary>
    public static void SetController(RealControllerType type)
    {
        if (type == CurrentControllerType) return;

        CurrentControllerType = type;
        isNavigatingByKeys = false;
        ApplyProfile();
        OnControllerTypeChanged.InvokeSafely(type, nameof(ControllerManager));
        SetToggles();
        NotifyControllerChanged();
    }

    internal static void NotifyReplacementPairsUpdated() =>
        OnReplacementPairsUpdated.InvokeSafely(nameof(ControllerManager));

    static void OnApplicationInit()
    {
        SetToggles();
        _ = ActionRichTextTranslator.Prepare();

        var container = CMSManager.Get<ScriptableConditionContainer>("condition_IsInputLocked");
        var isInputLocked = new Conditional { condition = new ScriptableCondition { conditionContainer = container } };
        isInputLocked.Setup(static isLocked => SetInputEnabled(!isLocked));
    }

    static void Update()
    {
        // The press that begins a change of scene counts, or the next scene would not know the player's device.
        bool isStillLoading = wasLoadingScene && SceneLoader.isLoadingScene;
        wasLoadingScene = SceneLoader.isLoadingScene;
        if (isStillLoading) return;

        bool wasNavigating = !IsUsingPointer;
        bool isGamepadUnplugged = IsGamePad && Gamepad.Connected.Count == 0;
        if (InputPlayer.Instance!.AnyWentDown) SetController(GetLastPressedType());
        else if (isGamepadUnplugged) SetController(RealControllerType.KeyboardAndMouse);
        if (IsGamePad && InputIconManager.IsOutdated) ShowOtherGamepad();

        UpdateKeyNavigation(wasNavigating);
    }

    /// <summary>Lets all texts show the buttons of the gamepad that the player has just taken up.</summary>
    static void ShowOtherGamepad()
    {
        ActionRichTextTranslator.UpdateReplacementPairs();
        NotifyControllerChanged();
    }

    static void NotifyControllerChanged()
    {
        OnControllerChanged.InvokeSafely(nameof(ControllerManager));
        ScriptableEvent.TryInvoke("event_OnControllerChanged");
    }

    static RealControllerType GetLastPressedType()
    {
        if (Touches.Count > 0) return RealControllerType.Touch;
        if (LastController.Kind is ControllerKind.Joystick) return RealControllerType.Joystick;
        return RealControllerType.KeyboardAndMouse;
    }

    /// <summary>
    /// Decides whether the keyboard or the mouse leads the focus, and hides the cursor for the keyboard.
    /// </summary>
    static void UpdateKeyNavigation(bool wasNavigating)
    {
        bool hasPointerMoved = Pointer.Position != previousPointerPosition;
        previousPointerPosition = Pointer.Position;

        bool isOnKeyboard = !IsGamePad && LastController.Kind is ControllerKind.Keyboard && !hasPointerMoved;
        bool shouldNavigate = isOnKeyboard && (wasNavigating || IsRequestingFocus());
        if (shouldNavigate == isNavigatingByKeys) return;

        isNavigatingByKeys = shouldNavigate;
        UpdatePointerEnabled();
    }

    /// <summary>
    /// Returns whether the player holds a direction, or presses submit while the pointer highlights no element.
    /// </summary>
    static bool IsRequestingFocus()
    {
        var player = InputPlayer.Instance!;
        bool isPointingAtFocus = NavigatableControllerGlobal.IsCurrentNavigatable
            && NavigatableBase.currentElement is { Selected: true, IsPointerOver: true };
        return player.Axis2D(UIHorizontal, UIVertical) != default || player[UISubmit].WentDown && !isPointingAtFocus;
    }

    static void ApplyProfile()
    {
        Log.Message($"[ControllerManager]Using {(IsKeyboardAndMouse ? "Keyboard & Mouse" : CurrentControllerType)}");
        UpdatePointerEnabled();
        AdjustMouseMaps();
        ActionRichTextTranslator.UpdateReplacementPairs();
    }

    static void UpdatePointerEnabled()
    {
        Cursor.IsVisible = IsUsingPointer;
        PointerEvents.IsEnabled = IsUsingPointer;
    }

    static void SetInputEnabled(bool isEnabled)
    {
        isInputEnabled = isEnabled;
        foreach (var map in InputPlayer.Instance!.Maps) map.Enabled = isEnabled;
        AdjustMouseMaps();
    }

    /// <summary>
    /// Picks the mouse bindings, unless all input is off: with a gamepad or touch current, a click only switches back
    /// to the mouse.
    /// </summary>
    static void AdjustMouseMaps()
    {
        int layout = IsKeyboardAndMouse ? InputPlayer.DefaultLayout : InputPlayer.DisabledLayout;
        foreach (var map in InputPlayer.Instance!.Maps)
        {
            if (map.Controller is ControllerKind.Mouse) map.Enabled = isInputEnabled && map.Layout == layout;
        }
    }

    /// <summary>
    /// Sets the flags that tell content files whether a gamepad, the keyboard or touch is in use. The gamepad and
    /// keyboard flags exclude each other.
    /// </summary>
    static void SetToggles()
    {
        CMSManager.Get<ScriptableToggle>(IsGamePad ? "toggle_IsGamepad" : "toggle_IsKeyboard").SetState(true);
        if (!IsGamePad) CMSManager.Get<ScriptableToggle>("toggle_IsTouch").SetState(IsTouch);
    }
}
