using System.Numerics;

namespace Engine;

/// <summary>
/// Operates the buttons of an alert from the raw devices, as no input map may be loaded yet. Arrow keys, Tab, the
/// stick, the D-pad or a moving pointer select a button; Enter, Space or the gamepad's south button presses it.
/// </summary>
/// <param name="preselectedIndex">The button to begin with. A negative index stands for the first.</param>
sealed class AlertInput(Button[] buttons, int preselectedIndex) : Component
{
    const float PressThreshold = 0.5f;

    int selectedIndex;
    int previousGamepadStep;
    Vector2 previousPointer = Pointer.Position;
    bool wasSouthHeld = true;           // the press that opened the alert may still be held

    protected override void OnStarted() => Select(preselectedIndex);

    protected internal override void OnUpdate()
    {
        if (!ModalStack.AcceptsInput(Object)) return;

        UpdateSelection();
        if (ReadSubmit()) buttons[selectedIndex].Dispatch<ISubmitHandler>(static handler => handler.OnSubmit());
    }

    void UpdateSelection()
    {
        int gamepadStep = ReadGamepadStep();
        if (gamepadStep != 0 && gamepadStep != previousGamepadStep) Select(selectedIndex + Math.Sign(gamepadStep));
        previousGamepadStep = gamepadStep;

        if (Keyboard.WentDown(Key.Right) || Keyboard.WentDown(Key.Tab)) Select(selectedIndex + 1);
        if (Keyboard.WentDown(Key.Left)) Select(selectedIndex - 1);

        int hoveredIndex = Array.IndexOf(buttons, PointerEvents.Hovered);
        if (hoveredIndex >= 0 && Pointer.Position != previousPointer) Select(hoveredIndex);
        previousPointer = Pointer.Position;
    }

    bool ReadSubmit()
    {
        bool isSouthHeld = Gamepad.ReadStrongest(GamepadElement.South) > PressThreshold;
        bool southWentDown = isSouthHeld && !wasSouthHeld;
        wasSouthHeld = isSouthHeld;

        return southWentDown
            || Keyboard.WentDown(Key.Enter) || Keyboard.WentDown(Key.KeypadEnter) || Keyboard.WentDown(Key.Space);
    }

    static int ReadGamepadStep()
    {
        float dPad = Gamepad.ReadStrongest(GamepadElement.DPadRight) - Gamepad.ReadStrongest(GamepadElement.DPadLeft);
        return (int)MathF.Round(Gamepad.ReadStrongest(GamepadElement.LeftStickX) + dPad);
    }

    void Select(int index)
    {
        selectedIndex = Math.Clamp(index, 0, buttons.Length - 1);
        PointerEvents.Select(buttons[selectedIndex]);
    }
}
