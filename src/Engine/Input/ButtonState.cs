using static Engine.InputEventType;

namespace Engine;

/// <summary>A button and its last press, as far as anyone may ask about them.</summary>
public class ButtonState
{
    const float DoublePressTime = 0.3f, ShortPressTime = 0.25f;

    float age = float.PositiveInfinity, ageBefore = float.PositiveInfinity;     // seconds since it last went down, now and a frame ago
    bool wasHeld, isSecond;

    public bool IsHeld { get; private set; }
    public bool WentDown => IsHeld && !wasHeld;
    public bool WentUp => wasHeld && !IsHeld;

    internal void Advance(bool isDown, float seconds)
    {
        (wasHeld, IsHeld) = (IsHeld, isDown);
        ageBefore = age;
        age += seconds;
        if (!WentDown) return;
        isSecond = !isSecond && age <= DoublePressTime;
        (ageBefore, age) = (-1, 0);
    }

    /// <summary>Knows the kinds of the positive button. Nobody names a time for the "ForTime" ones: any press is long enough.</summary>
    internal bool HasEvent(InputEventType type, InputMap times) => type switch
    {
        ButtonPressed or ButtonPressedForTime => IsHeld,
        ButtonUnpressed => !IsHeld,
        ButtonJustPressed or ButtonJustPressedForTime => WentDown,
        ButtonJustReleased or ButtonPressedForTimeJustReleased => WentUp,
        ButtonDoublePressed => IsHeld && isSecond,
        ButtonJustDoublePressed => WentDown && isSecond,
        ButtonDoublePressJustReleased => WentUp && isSecond,
        ButtonShortPressed => IsHeld && IsShort(times),
        ButtonJustShortPressed => IsHeld && HasJustPassed(ShortPressTime),
        ButtonShortPressJustReleased => WentUp && IsShort(times),
        ButtonLongPressed => IsHeld && age >= times.longPressTime,
        ButtonJustLongPressed => IsHeld && HasJustPassed(times.longPressTime),
        ButtonLongPressJustReleased => WentUp && age >= times.longPressTime,
        ButtonRepeating => IsHeld && MathF.Floor(age / times.repeatTime) > MathF.Floor(ageBefore / times.repeatTime),
        ButtonSinglePressed => IsHeld && IsSingle,
        ButtonJustSinglePressed => IsSingle && HasJustPassed(DoublePressTime),
        ButtonSinglePressJustReleased => IsSingle && (WentUp || !IsHeld && HasJustPassed(DoublePressTime)),
        _ => false,
    };

    bool IsSingle => !isSecond && age >= DoublePressTime;
    bool IsShort(InputMap times) => age >= ShortPressTime && age < times.longPressTime;
    bool HasJustPassed(float time) => ageBefore < time && age >= time;
}
