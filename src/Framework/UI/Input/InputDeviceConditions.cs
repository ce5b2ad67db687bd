namespace Framework;

/// <summary>The ways in which the player can choose a thing on the screen.</summary>
public enum InputMode { Pointer, Navigation }

/// <summary>A condition that holds while the player uses one of the given kinds of input device.</summary>
public sealed class ControllerTypeCondition : Condition
{
    public RealControllerType controllerType = RealControllerType.KeyboardAndMouse;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => ControllerManager.OnControllerTypeChanged += changed.IgnoreArgument,
            static changed => ControllerManager.OnControllerTypeChanged -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        (ControllerManager.CurrentControllerType & controllerType) != 0;
}

/// <summary>
/// A condition that holds while the player chooses things in a given way: by pointing at them, or by moving the focus
/// with keys or a gamepad.
/// </summary>
public sealed class InputModeCondition : Condition
{
    public InputMode inputMode;

    bool wasPointing;

    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryUpdate.When(HasModeChanged)];

    protected override void OnSetup() => wasPointing = ControllerManager.IsUsingPointer;

    protected override bool EvaluateNonNegated(Date date) =>
        ControllerManager.IsUsingPointer == inputMode is InputMode.Pointer;

    bool HasModeChanged()
    {
        if (wasPointing == ControllerManager.IsUsingPointer) return false;

        wasPointing = !wasPointing;
        return true;
    }
}
