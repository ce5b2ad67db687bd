/*
 * Maps a family of gamepad marks and an element to the picture that texts show for it. Create
 * first asks GetCaption for a printed label and falls back to GetIcon when there is none.
 * InputIconManager calls it for each element of each family to build one sheet per family, then
 * picks a glyph by the element's number, so every element needs a picture, even one without
 * artwork of its own.
 */
using Engine;
using static Engine.GamepadElement;

namespace Framework;

/// <summary>The glyphs of gamepad buttons and sticks, as they look on each family of gamepads.</summary>
static class GamepadGlyphs
{
    /// <summary>
    /// Letters with LeftTrigger gives "LT" on the trigger shape, while Letters with South gives
    /// "icons/pad-a" on a roundel.
    /// </summary>
    public static InlinePicture Create(GamepadMarks marks, GamepadElement element)
    {
        if (GetCaption(marks, element) is not { } caption)
            return new(GetIcon(marks, element), Background: "kit/roundel");

        // GetCaption labels only shoulders and triggers, so whatever is not a trigger here is a
        // shoulder button. A caption added for another element would be drawn on the shoulder
        // shape.
        bool isTrigger = element is LeftTrigger or RightTrigger;
        return new(isTrigger ? "icons/pad-trigger" : "icons/pad-shoulder", caption);
    }

    /// <summary>Returns what is printed on a shoulder button or trigger, or null where an icon tells more.</summary>
    static string? GetCaption(GamepadMarks marks, GamepadElement element) => (marks, element) switch
    {
        (GamepadMarks.Letters, LeftShoulder) => "LB",
        (GamepadMarks.Letters, RightShoulder) => "RB",
        (GamepadMarks.Letters, LeftTrigger) => "LT",
        (GamepadMarks.Letters, RightTrigger) => "RT",
        (GamepadMarks.SwappedLetters, LeftShoulder) => "L",
        (GamepadMarks.SwappedLetters, RightShoulder) => "R",
        (GamepadMarks.SwappedLetters, LeftTrigger) => "ZL",
        (GamepadMarks.SwappedLetters, RightTrigger) => "ZR",
        (GamepadMarks.Shapes, LeftShoulder) => "L1",
        (GamepadMarks.Shapes, RightShoulder) => "R1",
        (GamepadMarks.Shapes, LeftTrigger) => "L2",
        (GamepadMarks.Shapes, RightTrigger) => "R2",
        _ => null,
    };

    /// <summary>
    /// The first matching arm wins, so arms for a family precede those that accept any marks.
    /// Shapes with Back has no arm of its own and gets "icons/pad-back". The last arm takes the
    /// D-pad, its directions and any element not listed.
    /// </summary>
    static Picture GetIcon(GamepadMarks marks, GamepadElement element) => (marks, element) switch
    {
        (GamepadMarks.Letters, South) or (GamepadMarks.SwappedLetters, East) => "icons/pad-a",
        (GamepadMarks.Letters, East) or (GamepadMarks.SwappedLetters, South) => "icons/pad-b",
        (GamepadMarks.Letters, West) or (GamepadMarks.SwappedLetters, North) => "icons/pad-x",
        (GamepadMarks.Letters, North) or (GamepadMarks.SwappedLetters, West) => "icons/pad-y",
        (GamepadMarks.Shapes, South) => "icons/pad-cross",
        (GamepadMarks.Shapes, East) => "icons/pad-circle",
        (GamepadMarks.Shapes, West) => "icons/pad-square",
        (GamepadMarks.Shapes, North) => "icons/pad-triangle",
        (GamepadMarks.Letters, Back) => "icons/pad-windows",
        (GamepadMarks.Letters or GamepadMarks.Shapes, Start) => "icons/pad-lines",
        (GamepadMarks.SwappedLetters, Back) => "icons/pad-minus",
        (GamepadMarks.SwappedLetters, Start) => "icons/pad-plus",
        (_, South) => "icons/pad-south",
        (_, East) => "icons/pad-east",
        (_, West) => "icons/pad-west",
        (_, North) => "icons/pad-north",
        (_, LeftShoulder) => "icons/pad-shoulder-left",
        (_, RightShoulder) => "icons/pad-shoulder-right",
        (_, LeftTrigger) => "icons/pad-trigger-left",
        (_, RightTrigger) => "icons/pad-trigger-right",
        (_, Back) => "icons/pad-back",
        (_, Start) => "icons/pad-start",
        (_, LeftStickButton) => "icons/pad-stick-left-press",
        (_, RightStickButton) => "icons/pad-stick-right-press",
        (_, LeftStick or LeftStickX or LeftStickY) => "icons/pad-stick-left",
        (_, RightStick or RightStickX or RightStickY) => "icons/pad-stick-right",
        _ => "icons/pad-dpad",
    };
}
