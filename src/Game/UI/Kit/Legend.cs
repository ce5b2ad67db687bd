/*
 * Shows a button prompt and a verb for each action that the focused element offers. The Listener
 * passes each change of the interaction info to Show, which hands every Entry its own verb, and an
 * Entry without one switches itself off.
 */
using Engine;
using static Game.InputActionIds;

namespace Game;

/// <summary>Says which buttons do what to the thing that has the focus.</summary>
public sealed class Legend : Row
{
    readonly Entry inspect = new(Inspect), submit = new(UISubmit), cancel = new(UICancel), variableAction = new(VariableInput);

    public Legend()
    {
        (Spacing, Align) = (32, Anchors.Left);
        foreach (var entry in (Entry[])[inspect, submit, cancel, variableAction]) Add(entry);
        Add(new Listener(this));
    }

    void Show(NavigatableInteractionInfo? info)
    {
        // Without info each verb is null, which hides all the entries.
        inspect.Show(info?.InspectVerb);
        submit.Show(info?.SubmitVerb);
        cancel.Show(info?.CancelVerb);
        variableAction.Show(info?.VariableActionVerb);
    }

    sealed class Entry : Row
    {
        readonly Label word = new() { Colour = UIColours.Cream, WordWrap = false };

        public Entry(int action)
        {
            (Spacing, Align, Active) = (12, Anchors.Left, false);
            Add(new ButtonPrompt(action));
            Add(word);
        }

        public void Show(Text? verb)
        {
            word.Text = verb ?? Text.None;
            // Counted after the text is set, so a null verb and an empty text both hide the prompt
            // along with the word.
            Active = word.CharacterCount > 0;
        }
    }

    sealed class Listener(Legend legend) : Component
    {
        /// <summary>
        /// Subscribed only while enabled, as the static event would otherwise go on calling the
        /// legend and keep it in memory.
        /// </summary>
        protected override void OnEnabled() => NavigatableElement.OnInteractionInfoChanged += legend.Show;
        protected override void OnDisabled() => NavigatableElement.OnInteractionInfoChanged -= legend.Show;
    }
}
