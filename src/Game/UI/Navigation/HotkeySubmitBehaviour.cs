using Engine;
using static Engine.InputEventType;

namespace Game;

/// <summary>Lets one of the player's buttons submit a control from anywhere, and shows that button there.</summary>
public sealed class HotkeySubmitBehaviour(int action) : Component
{
    /// <summary>The button counts only while the control has the focus: other controls may use it too.</summary>
    public bool onlyWhenSelected;

    /// <summary>The button has to be held for a while.</summary>
    public bool holdButton;

    public Func<bool>? conditional;
    public ButtonPrompt? hotkeyDisplay;

    long enableFrame;

    /// <summary>Can be changed at any time.</summary>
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

    /// <summary>Players who cannot hold a button for long may do without.</summary>
    public bool WorksAsHoldButton => holdButton && SettingID.EnableHoldButtons.GetValue(true);

    bool IsInteractable =>
        enableFrame != Clock.Frame && Object.Get<NavigatableElement>() is { IsNavigatableInParent: true } control && conditional?.Invoke() != false
        && (control.Selected ? action != InputActionIds.UISubmit : !onlyWhenSelected)               // submitting what has the focus needs no hotkey
        && !NavigatableControllerGlobal.IsInputBlocked;

    protected override void OnEnabled() => Subscribe();
    protected override void OnDisabled() => Unsubscribe();

    void Subscribe()
    {
        enableFrame = Clock.Frame;
        var button = InputPlayer.Instance![action];
        button.Subscribe(ButtonJustPressed, OnPressed);
        button.Subscribe(ButtonJustReleased, OnReleased);
        button.Subscribe(ButtonJustLongPressed, OnHeld);
    }

    void Unsubscribe()
    {
        var button = InputPlayer.Instance![action];
        button.Unsubscribe(ButtonJustPressed, OnPressed);
        button.Unsubscribe(ButtonJustReleased, OnReleased);
        button.Unsubscribe(ButtonJustLongPressed, OnHeld);
        hotkeyDisplay?.ResetFill();
    }

    void OnPressed(InputEvent e)
    {
        if (!IsInteractable) return;
        if (WorksAsHoldButton) hotkeyDisplay?.StartFill();
        else Submit();
    }

    void OnReleased(InputEvent e) => hotkeyDisplay?.ResetFill();

    void OnHeld(InputEvent e)
    {
        if (WorksAsHoldButton && IsInteractable) Submit();
    }

    void Submit() => Object.Get<NavigatableElement>()!.HandleSubmitInput(ignoreMouse: true);
}
