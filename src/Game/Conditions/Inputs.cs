/*
 * Polls the player's input whenever GameInitializerManaged.OnUpdate fires, instead of listing
 * Sources. Setup stores the caller's callback and hooks the polling, and Dispose unhooks it.
 * InputActionCondition follows one action, while SequenceCondition counts matched inputs and
 * leaves reading the device to its subclasses. An instance has room for one callback and one
 * progress, so it serves one subscriber at a time.
 */
using Engine;

namespace Game;

/// <summary>Does the player do this just now?</summary>
public sealed class InputActionCondition : Condition
{
    public required PlayerAction action;
    public InputEventType inputActionEventType = InputEventType.ButtonJustPressed;
    public bool repollIfTrue;                   // also tell when it is over

    bool happened;
    Action? report;

    /// <summary>
    /// Without an InputPlayer the lookup yields null, which is not true, so the answer is no.
    /// </summary>
    bool Happens => InputPlayer.Instance?[action.Id].IsTriggered(inputActionEventType) == true;

    protected override bool EvaluateNonNegated(Date date) => Happens;

    public override void Setup(Action changed)
    {
        (happened, report) = (false, changed);
        GameInitializerManaged.OnUpdate += Watch;
    }

    public override void Dispose(Action changed) => GameInitializerManaged.OnUpdate -= Watch;

    void Watch()
    {
        // An input that lasts several updates is reported once. Its end is stored even when it is
        // not reported, or the next press would look like no change.
        if (happened == Happens) return;
        happened = !happened;
        if (happened || repollIfTrue) report!();
    }
}

/// <summary>
/// Holds when the player has entered something in the right order, without a long pause. Whatever is entered next ends it,
/// and so does leaving the window.
/// </summary>
public abstract class SequenceCondition<T> : Condition
{
    public float timeOut = 2;                   // real seconds
    public required T[] sequence;

    int entered;
    double lastTime;
    Action? report;

    bool IsComplete => entered >= sequence.Length;

    protected abstract bool IsAnyButtonDown { get; }

    protected abstract bool IsPressed(T input);

    protected override bool EvaluateNonNegated(Date date) => IsComplete;

    public override void Setup(Action changed)
    {
        (entered, report) = (0, changed);
        GameInitializerManaged.OnUpdate += Read;
        Window.OnFocusChanged += Reset;
    }

    public override void Dispose(Action changed)
    {
        GameInitializerManaged.OnUpdate -= Read;
        Window.OnFocusChanged -= Reset;
    }

    void Read()
    {
        // This also ends a complete sequence once the pause is over. An input in that same update
        // then counts as the first of a new attempt.
        if (entered > 0 && Clock.UnscaledTime > lastTime + timeOut) Reset();
        if (!IsAnyButtonDown) return;
        // IsComplete has to be tested first, because entered is then past the end of the array. A
        // wrong input is not tried as a new start: for the sequence A, B, entering A, A, B leaves
        // entered at 0.
        if (IsComplete || !IsPressed(sequence[entered]))
        {
            Reset();
            return;
        }
        entered++;
        lastTime = Clock.UnscaledTime;
        if (IsComplete) report!();
    }

    /// <summary>
    /// The argument only fits the focus event and is ignored, so regaining focus resets too. An
    /// incomplete sequence already answered no, so there is nothing to report.
    /// </summary>
    void Reset(bool hasFocus = true)
    {
        bool wasComplete = IsComplete;
        entered = 0;
        if (wasComplete) report!();
    }
}

public sealed class KeyboardSequenceCondition : SequenceCondition<Key>
{
    protected override bool IsAnyButtonDown => Keyboard.AnyWentDown;
    protected override bool IsPressed(Key key) => Keyboard.WentDown(key);
}

/// <summary>The player has to hold two buttons meanwhile, so that nobody gets there by chance.</summary>
public sealed class GamePadSequenceCondition : SequenceCondition<GamePadSequenceCondition.SequenceAction>
{
    public sealed class SequenceAction
    {
        public required PlayerAction action;
        public bool negative;
    }

    protected override bool IsAnyButtonDown =>
        LastController.Kind is ControllerKind.Joystick && InputPlayer.Instance is { AnyWentDown: true } player
        && player[InputActionIds.SelectItemBarLeft].IsHeld && player[InputActionIds.ScrollTabsJournal].IsHeld;

    protected override bool IsPressed(SequenceAction input)
    {
        // Read asks IsAnyButtonDown first, which has made sure that there is a player.
        var action = InputPlayer.Instance![input.action.Id];
        return input.negative ? action.Negative.WentDown : action.WentDown;
    }
}

/// <summary>Taps with one finger on the corners of the screen.</summary>
public sealed class TouchSequenceCondition : SequenceCondition<TouchSequenceCondition.TouchCorners>
{
    public enum TouchCorners { None, BottomLeftCorner, TopLeftCorner, TopRightCorner, BottomRightCorner }

    public float deltaX = 0.1f, deltaY = 0.2f;          // how large the corners are, as shares of the screen

    protected override bool IsAnyButtonDown => Touches.Count > 0 && Touches.Get(0).Phase is TouchPhase.Began;
    protected override bool IsPressed(TouchCorners corner) => Touches.Count == 1 && CornerAt(Touches.Get(0).Position / Window.Size) == corner;

    TouchCorners CornerAt(System.Numerics.Vector2 place)
    {
        // With the default sizes, a tap at (50, 450) in a 1000 by 500 window is at (0.05, 0.9):
        // under 0.1 and over 1 - 0.2, hence TopLeftCorner.
        bool isLeft = place.X < deltaX, isRight = place.X > 1 - deltaX, isLow = place.Y < deltaY, isHigh = place.Y > 1 - deltaY;
        return isLow && isLeft ? TouchCorners.BottomLeftCorner
            : isLow && isRight ? TouchCorners.BottomRightCorner
            : isHigh && isLeft ? TouchCorners.TopLeftCorner
            : isHigh && isRight ? TouchCorners.TopRightCorner
            : TouchCorners.None;
    }
}
