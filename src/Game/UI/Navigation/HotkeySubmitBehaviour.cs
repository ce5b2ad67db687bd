using Engine;
using static Engine.InputEventType;

namespace Game;

/// <summary>
/// Binds an input action to a control as a hotkey: pressing the action's button submits the control wherever the focus
/// is, unless a modal layer covers the control.
/// </summary>
public sealed class HotkeySubmitBehaviour(int action) : Component
{
    /// <summary>
    /// Whether the hotkey works only while its control has the focus, so that controls can share a button.
    /// </summary>
    public bool onlyWhenSelected;

    /// <summary>
    /// Whether the hotkey does nothing while its control has the focus. That of the submit button is such a one, because
    /// the button reaches the focused control anyway and would submit it a second time.
    /// </summary>
    public bool onlyWhenNotSelected = action == InputActionIds.UISubmit;

    /// <summary>Whether the hotkey also works while its control cannot take the focus, as one for the pointer.</summary>
    public bool ignoreNavigatability;

    /// <summary>Whether the hotkey's button must be held for a long press.</summary>
    public bool holdButton;

    /// <summary>
    /// What the player has to do with the hotkey's button, unless it must be held. Each of these events submits.
    /// </summary>
    public InputEventType[] inputEvents = [ButtonJustPressed];

    /// <summary>An optional extra condition that must hold for the hotkey to work.</summary>
    public Func<bool>? conditional;

    /// <summary>
    /// The prompt that shows the hotkey's button glyph and, for a hold button, the progress of the hold.
    /// </summary>
    public ButtonPrompt? hotkeyDisplay;

    long enableFrame;
    bool isHolding;

    /// <summary>
    /// The id of the input action that triggers the hotkey. Setting it rebinds the hotkey and its prompt.
    /// </summary>
    public int ActionID
    {
        get => action;
        set
        {
            if (IsRunning) Unsubscribe();
            action = value;
            hotkeyDisplay?.Show(action);
            if (IsRunning) Subscribe();
        }
    }

    /// <summary>
    /// Whether the hotkey needs a long press: it is a hold button and the player has not turned those off.
    /// </summary>
    public bool WorksAsHoldButton => holdButton && SettingID.EnableHoldButtons.GetValue(true);

    bool IsInteractable
    {
        get
        {
            if (enableFrame == Clock.Frame || !ModalStack.AcceptsInput(Object)) return false;
            if (Object is UIObject { IsLeaving: true } || conditional?.Invoke() == false) return false;

            var element = Object.Get<NavigatableElement>()!;
            if (!ignoreNavigatability && !element.IsNavigatableInParent) return false;

            bool isFocused = element is { Selected: true, DeselectedByMouse: false };
            return !(onlyWhenNotSelected && isFocused) && !(onlyWhenSelected && !element.Selected);
        }
    }

    protected override void OnEnabled() => Subscribe();
    protected override void OnDisabled() => Unsubscribe();

    void Subscribe()
    {
        enableFrame = Clock.Frame;
        var button = InputPlayer.Instance![action];
        if (!holdButton)
        {
            foreach (var type in inputEvents) button.Subscribe(type, OnTriggered);
            return;
        }

        button.Subscribe(ButtonJustPressed, OnPressed);
        button.Subscribe(ButtonJustReleased, OnReleased);
        button.Subscribe(ButtonJustLongPressed, OnLongPressed);
    }

    void Unsubscribe()
    {
        var button = InputPlayer.Instance![action];
        foreach (var type in inputEvents) button.Unsubscribe(type, OnTriggered);
        button.Unsubscribe(ButtonJustPressed, OnPressed);
        button.Unsubscribe(ButtonJustReleased, OnReleased);
        button.Unsubscribe(ButtonJustLongPressed, OnLongPressed);
        ResetHold();
    }

    void OnTriggered(InputEvent e)
    {
        if (IsInteractable) Submit();
    }

    void OnPressed(InputEvent e)
    {
        if (!IsInteractable) return;

        if (WorksAsHoldButton) StartHold();
        else Submit();
    }

    void OnReleased(InputEvent e) => ResetHold();

    void OnLongPressed(InputEvent e)
    {
        // A hold that began on a modal layer does not count for the control that the layer has uncovered since.
        if (isHolding && IsInteractable) Submit();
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

    void Submit() => Object.Get<NavigatableElement>()!.HandleSubmitInput(ignoreMouse: true);
}
