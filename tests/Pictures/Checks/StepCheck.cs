using Engine;
using Framework;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Judges where one press of the D-pad has moved the focus.</summary>
static class StepCheck
{
    /// <summary>Returns what is wrong with the new place, or null.</summary>
    public static string? FindFault(FocusPlace place, GamepadElement direction, FocusPlace next)
    {
        if (WrapsOntoExit(place, direction, next)) return "which is at the other end of the screen and leaves it";
        if (LosesThingInHand(place, next)) return "where the thing in hand has no place";
        if (SkipsDays(place, direction, next)) return "which is not the day beside it";
        return null;
    }

    /// <summary>Returns whether a control does what the cancel button does.</summary>
    public static bool IsExit(SceneObject target) =>
        target is CustomizationExitButton
        || target.GetInChildren<ButtonPrompt>()?.GetInChildren<Label>()?.Text.Name
            == ActionRichTextTranslator.GetActionName(InputActionIds.UICancel);

    /// <summary>
    /// Returns whether a step begins again at the other end of the screen, and there on a button that leaves it.
    /// </summary>
    static bool WrapsOntoExit(FocusPlace place, GamepadElement direction, FocusPlace next)
    {
        var offset = next.Element.GetViewportRect().Centre - place.Element.GetViewportRect().Centre;
        float advance = direction switch
        {
            DPadUp => offset.Y,
            DPadDown => -offset.Y,
            DPadRight => offset.X,
            _ => -offset.X,
        };
        return advance < 0 && IsExit(next.Element.Object);
    }

    /// <summary>Returns whether a step leads away from the places for the thing that is being carried.</summary>
    static bool LosesThingInHand(FocusPlace place, FocusPlace next) =>
        IDraggableSource.isDragging && IsSlot(place) && !IsSlot(next);

    static bool IsSlot(FocusPlace place) => place.Element.Object.Get<DragTarget>() is not null;

    /// <summary>Returns whether a step sideways on the calendar misses the day before or after.</summary>
    static bool SkipsDays(FocusPlace place, GamepadElement direction, FocusPlace next)
    {
        if (direction is not (DPadLeft or DPadRight) || place.Element.Object is not DayDisplayCalendarMember from)
            return false;

        int expected = Math.Clamp(from.Day + (direction is DPadRight ? 1 : -1), 0, Date.DAYS_PER_SEASON - 1);
        return (next.Element.Object as DayDisplayCalendarMember)?.Day != expected;
    }
}
