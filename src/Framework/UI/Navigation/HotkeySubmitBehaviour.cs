using Engine;
using static Engine.InputEventType;

namespace Framework;

/// <summary>
/// Binds an input action to a control as a hotkey: pressing the action's button submits the control wherever the focus
/// is, unless a modal layer covers the control. On the object of a group, it calls that object's submit handlers.
/// </summary>
public sealed class HotkeySubmitBehaviour(int action) : Component
{
    /// <summary>
    /// Whether the hotkey works only while its control has the focus, so that controls can share a button.
    /// </summary>
    public bool onlyWhenSelected;

    /// <summary>
    /// Whether the hotkey does nothing while its control has the focus. That of the submit button is such a one,
    /// because the button reaches the focused control anyway and would submit it a second time.
    /// </summary>
    public bool onlyWhenNotSelected = action == InputActionIds.UISubmit;

    /// <summary>
    /// Whether the hotkey also works while its control cannot take the focus, as one for the pointer.
    /// </summary>
    public bool ignoreNavigatability;

    /// <summary>Whether the hotkey's button must be held for a long press.</summary>
    public bool holdButton;

    /// <summary>Whether a long press of a hold button submits the control, besides what it calls.</summary>
    public bool holdButtonCallSubmit = true;

    /// <summary>Called when the player has held a hold button long enough, before the control is submitted.</summary>
    public Action? onButtonHoldEventTriggered;

    /// <summary>What the player can do with the hotkey's button, unless it must be held.</summary>
    public HotkeyEvent[] inputEvents = [new(ButtonJustPressed)];

    /// <summary>An optional extra condition that must hold for the hotkey to work.</summary>
    public Func<bool>? conditional;

    /// <summary>
    /// The prompt that shows the hotkey's button glyph and, for a hold button, the progress of the hold.
    /// </summary>
    public ButtonPrompt? hotkeyDisplay;

    /// <summary>Further prompts that show the hotkey's button glyph, in other places.</summary>
    public ButtonPrompt[] additionalHotkeyDisplays = [];

    long enableFrame;
    bool isHolding;

    /// <summary>
    /// The id of the input action that triggers the hotkey. A negative one switches it off. Setting it rebinds the
    /// hotkey and its prompts.
    /// </summary>
    public int ActionID
    {
        get => action;
        set
        {
            if (IsRunning) Unsubscribe();
            action = value;
            hotkeyDisplay?.Show(action);
            foreach (var display in additionalHotkeyDisplays) display.Show(action);
            if (IsRunning) Subscribe();
        }
    }

    /// <summary>
    /// Whether the hotkey needs a long press: it is a hold button and the player has not turned those off.
    /// </summary>
    public bool WorksAsHoldButton => holdButton && SettingID.EnableHoldButtons.GetValue(true);

    /// <summary>Whether a press of the submit button is still meant for what was in front until just now.</summary>
    bool IsRepeatedSubmit =>
        ModalStack.IsBeingUncovered(Object) || NavigatableControllerGlobal.Instance is { IsMispress: true };

    bool IsInteractable
    {
        get
        {
            if (enableFrame == Clock.Frame || !ModalStack.AcceptsInput(Object)) return false;
            if (Object is UIObject { IsLeaving: true } || conditional?.Invoke() == false) return false;
            if (action == InputActionIds.UISubmit && IsRepeatedSubmit) return false;

            var navigatable = Object.Get<NavigatableBase>()!;
            if (!ignoreNavigatability && !navigatable.IsNavigatableInParent) return false;

            bool isFocused = navigatable.Selected && navigatable is not NavigatableElement { DeselectedByMouse: true };
            return !(onlyWhenNotSelected && isFocused) && !(onlyWhenSelected && !navigatable.Selected);
        }
    }

    protected override void OnEnabled() => Subscribe();
    protected override void OnDisabled() => Unsubscribe();

    void Subscribe()
    {
        enableFrame = Clock.Frame;
        if (InputPlayer.Instance?.Find(action) is not { } button) return;

        if (!holdButton)
        {
            foreach (var inputEvent in inputEvents) button.Subscribe(inputEvent.Type, OnTriggered);
            return;
        }

        button.Subscribe(ButtonJustPressed, OnPressed);
        button.Subscribe(ButtonJustReleased, OnReleased);
        button.Subscribe(ButtonJustLongPressed, OnLongPressed);
    }

    void Unsubscribe()
    {
        if (InputPlayer.Instance?.Find(action) is not { } button) return;

        foreach (var inputEvent in inputEvents) button.Unsubscribe(inputEvent.Type, OnTriggered);
        button.Unsubscribe(ButtonJustPressed, OnPressed);
        button.Unsubscribe(ButtonJustReleased, OnReleased);
        button.Unsubscribe(ButtonJustLongPressed, OnLongPressed);
        ResetHold();
    }

    void OnTriggered(InputEvent e)
    {
        if (!IsInteractable || Array.Find(inputEvents, entry => entry.Type == e.Type) is not { } inputEvent) return;

        inputEvent.OnEvent?.Invoke();
        if (inputEvent.CallSubmit) Submit();
    }

    void OnPressed(InputEvent e)
    {
        if (!IsInteractable) return;

        if (WorksAsHoldButton) StartHold();
        else CompleteHold();
    }

    void OnReleased(InputEvent e) => ResetHold();

    void OnLongPressed(InputEvent e)
    {
        // A hold that began on a modal layer does not count for the control that the layer has uncovered since.
        if (isHolding && IsInteractable) CompleteHold();
    }

    void StartHold()
    {
        isHolding = true;
        hotkeyDisplay?.StartFill();
    }

    void ResetHold()
    {
        isHolding = false;
        hotkeyDisplay?.ResetFill();
    }

    void CompleteHold()
    {
        onButtonHoldEventTriggered?.Invoke();
        if (holdButtonCallSubmit) Submit();
    }

    void Submit()
    {
        if (Object.Get<NavigatableElement>() is { } element) element.HandleSubmitInput(ignoreMouse: true);
        else Object.Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());
    }
}

/// <summary>Something that the player can do with a hotkey's button, and what it causes.</summary>
/// <param name="CallSubmit">Whether it submits the hotkey's control.</param>
/// <param name="OnEvent">Called before the control is submitted.</param>
public sealed record HotkeyEvent(InputEventType Type, bool CallSubmit = true, Action? OnEvent = null);
