using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Base class of cheat-code conditions, which hold once the player has entered a sequence of inputs in order. A wrong
/// or further input, a long pause or a change of the window's focus starts the sequence over.
/// </summary>
public abstract class SequenceConditionBase<T> : Condition
{
    /// <summary>The longest allowed pause between two inputs of a cheat code, in unscaled seconds.</summary>
    public float timeOut = 2;

    public required T[] sequence;

    int correctInputCount;
    double lastInputTime;

    protected override IEnumerable<IUpdatable> Sources =>
        [ChangeSource.EveryUpdate.When(PollInput), WindowFocus.When(ResetSequence)];

    /// <summary>
    /// Whether any button or touch went down in this frame on the device on which the cheat code is entered.
    /// </summary>
    protected abstract bool IsAnyButtonDown { get; }

    static ChangeSource WindowFocus => new(
        static changed => Window.OnFocusChanged += changed.IgnoreArgument,
        static changed => Window.OnFocusChanged -= changed.IgnoreArgument);

    bool IsComplete => correctInputCount >= sequence.Length;

    /// <summary>Returns whether the given key, button or tap of a cheat code was pressed in this frame.</summary>
    protected abstract bool IsPressed(T input);

    protected override bool EvaluateNonNegated(Date date) => IsComplete;

    /// <summary>
    /// Advances or resets the entry of a cheat code by this frame's input, and returns whether the code became complete
    /// or stopped being complete.
    /// </summary>
    bool PollInput()
    {
        bool wasComplete = IsComplete;
        if (Clock.UnscaledTime > lastInputTime + timeOut) correctInputCount = 0;

        if (IsAnyButtonDown)
        {
            bool isCorrect = !IsComplete && IsPressed(sequence[correctInputCount]);
            correctInputCount = isCorrect ? correctInputCount + 1 : 0;
            lastInputTime = Clock.UnscaledTime;
        }

        return IsComplete != wasComplete;
    }

    /// <summary>Starts the entry of a cheat code over, and returns whether the code had been complete.</summary>
    bool ResetSequence()
    {
        bool wasComplete = IsComplete;
        correctInputCount = 0;
        return wasComplete;
    }
}

/// <summary>A cheat-code condition that holds once a sequence of keyboard keys has been pressed in order.</summary>
public sealed class KeyboardSequenceCondition : SequenceConditionBase<Key>
{
    protected override bool IsAnyButtonDown => Keyboard.AnyWentDown;

    protected override bool IsPressed(Key key) => Keyboard.WentDown(key);
}

/// <summary>
/// A cheat-code condition that holds once a sequence of gamepad actions has been pressed in order. Two modifier actions
/// must be held meanwhile, so that no player enters it by accident.
/// </summary>
public sealed class GamePadSequenceCondition : SequenceConditionBase<GamePadSequenceCondition.SequenceAction>
{
    protected override bool IsAnyButtonDown =>
        LastController.Kind is ControllerKind.Joystick
        && InputPlayer.Instance is { AnyWentDown: true } player
        && player[InputActionIds.SelectItemBarLeft].IsHeld
        && player[InputActionIds.ScrollTabsJournal].IsHeld;

    protected override bool IsPressed(SequenceAction input)
    {
        var action = InputPlayer.Instance![input.action.Id];
        return input.negative ? action.Negative.WentDown : action.WentDown;
    }

    /// <summary>One step of a gamepad input sequence: an input action, or the negative direction of an axis.</summary>
    public sealed class SequenceAction
    {
        public required PlayerAction action;
        public bool negative;
    }
}

/// <summary>
/// A cheat-code condition that holds once a sequence of screen corners has been tapped with one finger.
/// </summary>
public sealed class TouchSequenceCondition : SequenceConditionBase<TouchSequenceCondition.TouchCorners>
{
    /// <summary>
    /// Width and height of the screen corners that are tapped to enter a cheat code, as fractions of the window's size.
    /// </summary>
    public float deltaX = 0.1f, deltaY = 0.2f;

    protected override bool IsAnyButtonDown => Touches.Count > 0 && Touches.Get(0).Phase is TouchPhase.Began;

    protected override bool IsPressed(TouchCorners corner) =>
        Touches.Count == 1 && GetCorner(Touches.Get(0).Position / Window.Size) == corner;

    TouchCorners GetCorner(Vector2 position)
    {
        bool isLeft = position.X < deltaX;
        bool isRight = position.X > 1 - deltaX;
        bool isBottom = position.Y < deltaY;
        bool isTop = position.Y > 1 - deltaY;

        if (isBottom && isLeft) return TouchCorners.BottomLeftCorner;
        if (isBottom && isRight) return TouchCorners.BottomRightCorner;
        if (isTop && isLeft) return TouchCorners.TopLeftCorner;
        if (isTop && isRight) return TouchCorners.TopRightCorner;
        return TouchCorners.None;
    }

    /// <summary>The corner zones of the screen that a tap can land in.</summary>
    public enum TouchCorners { None, BottomLeftCorner, TopLeftCorner, TopRightCorner, BottomRightCorner }
}
