/*
 * Reports two kinds of mismatch for a focusable element: a button that is named but does nothing,
 * and one that works but is not named. It pairs the verbs of the element's InteractionInfo with
 * tests of whether submit, cancel and variable action would be answered, and yields a sentence per
 * fault.
 */
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Compares what a screen says about the buttons with what they do to a focusable element.</summary>
static class LegendCheck
{
    public static IEnumerable<string> FindFaults(NavigatableElement element)
    {
        var info = element.InteractionInfo;
        bool hasLegend = World.GetAll<Legend>(activeOnly: true).Exists(static legend => !ModalStack.IsBlocked(legend));
        // Without an unblocked legend or an outline that shows the verbs, players read no names
        // that could be wrong.
        if (!hasLegend && info is not { ShowInOutline: true }) yield break;

        (string Button, Text? Verb, bool Works)[] buttons =
        [
            ("submit", info?.SubmitVerb, CanSubmit(element)),
            ("cancel", info?.CancelVerb, CanCancel(element)),
            ("variable action", info?.VariableActionVerb, element.onVariableAction.Active),
        ];
        bool isExitMarked = World.GetAll<TextButton>(activeOnly: true).Exists(StepCheck.IsExit);
        foreach (var (button, verb, works) in buttons)
        {
            bool isNamed = verb is { } text && text != Text.None;
            // A visible exit button already explains cancel, so a missing verb is accepted for
            // that button alone.
            bool isKnown = isNamed || (button == "cancel" && isExitMarked);
            string name = element.Object.Name;
            if (isNamed && !works) yield return $"the {button} button is named for {name}, but does nothing";
            if (hasLegend && works && !isKnown) yield return $"the {button} button is not named for {name}";
        }
    }

    static bool CanSubmit(NavigatableElement element) =>
        element.onSubmit.Active
        && element.Object is not UIObject { IsInteractable: false }
        && (element.onSubmit.onTriggered is not null || element.Object.HasHandler<ISubmitHandler>());

    /// <summary>
    /// Returns whether anything answers the cancel button where the groups around an element pass it on.
    /// </summary>
    static bool CanCancel(NavigatableBase navigatable)
    {
        while (navigatable.parent is { onCancel.Active: true } group) navigatable = group;
        // The loop has climbed while the parent's onCancel was active, so only the outermost group
        // reached is asked, not those passed on the way.
        return navigatable.onCancel is { Active: true, onTriggered: not null }
            || navigatable.Object.HasHandler<ICancelHandler>();
    }
}
