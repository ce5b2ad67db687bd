using static Engine.InputEventType;

namespace Engine;

/// <summary>Tracks a button over time, to detect presses, releases, long presses, double presses and repeats.</summary>
public class ButtonState
{
    const float DoublePressTime = 0.3f;     // the most seconds between the two presses of a double press
    const float ShortPressTime = 0.25f;     // the seconds after which a held button counts as a short press

    // Seconds since the button last went down, in this frame and in the previous one.
    float timeSincePress = float.PositiveInfinity, previousTimeSincePress = float.PositiveInfinity;
    bool wasHeld, isDoublePress;

    public bool IsHeld { get; private set; }

    /// <summary>Whether the button was pressed in this frame.</summary>
    public bool WentDown => IsHeld && !wasHeld;

    /// <summary>Whether the button was released in this frame.</summary>
    public bool WentUp => wasHeld && !IsHeld;

    /// <summary>
    /// Whether the button's last press is old enough to be sure that it is not half of a double press.
    /// </summary>
    bool IsSinglePress => !isDoublePress && timeSincePress >= DoublePressTime;

    internal void Advance(bool isDown, float seconds)
    {
        wasHeld = IsHeld;
        IsHeld = isDown;
        previousTimeSincePress = timeSincePress;
        timeSincePress += seconds;
        if (!WentDown) return;

        isDoublePress = !isDoublePress && timeSincePress <= DoublePressTime;
        timeSincePress = 0;
        previousTimeSincePress = -1;        // below 0, so that the press itself counts as the first repeat
    }

    /// <summary>
    /// Returns whether the button triggers a type of input event, such as a press or a release, in this frame. False
    /// for axis and negative-direction events; "ForTime" events need no minimum hold time.
    /// </summary>
    internal bool HasEvent(InputEventType type, InputMap timings) => type switch
    {
        ButtonPressed or ButtonPressedForTime => IsHeld,
        ButtonUnpressed => !IsHeld,
        ButtonJustPressed or ButtonJustPressedForTime => WentDown,
        ButtonJustReleased or ButtonPressedForTimeJustReleased => WentUp,
        ButtonDoublePressed => IsHeld && isDoublePress,
        ButtonJustDoublePressed => WentDown && isDoublePress,
        ButtonDoublePressJustReleased => WentUp && isDoublePress,
        ButtonShortPressed => IsHeld && IsShortPress(timings),
        ButtonJustShortPressed => IsHeld && HasJustPassed(ShortPressTime),
        ButtonShortPressJustReleased => WentUp && IsShortPress(timings),
        ButtonLongPressed => IsHeld && timeSincePress >= timings.longPressTime,
        ButtonJustLongPressed => IsHeld && HasJustPassed(timings.longPressTime),
        ButtonLongPressJustReleased => WentUp && timeSincePress >= timings.longPressTime,
        ButtonRepeating => IsHeld && IsRepeatDue(timings.repeatTime),
        ButtonSinglePressed => IsHeld && IsSinglePress,
        ButtonJustSinglePressed => IsSinglePress && HasJustPassed(DoublePressTime),
        ButtonSinglePressJustReleased => IsSinglePress && (WentUp || (!IsHeld && HasJustPassed(DoublePressTime))),
        _ => false,
    };

    bool IsShortPress(InputMap timings) => timeSincePress >= ShortPressTime && timeSincePress < timings.longPressTime;

    bool IsRepeatDue(float interval) =>
        MathF.Floor(timeSincePress / interval) > MathF.Floor(previousTimeSincePress / interval);

    bool HasJustPassed(float seconds) => previousTimeSincePress < seconds && timeSincePress >= seconds;
}
