using Engine;
using static Framework.InputActionIds;

namespace Framework;

/// <summary>
/// A row of button prompts with verbs that tells the player what each button does to the focused element.
/// </summary>
public sealed class Legend : Row
{
    readonly Entry inspect = new(Inspect);
    readonly Entry submit = new(UISubmit);
    readonly Entry cancel = new(UICancel);
    readonly Entry variableAction = new(VariableInput);

    public Legend()
    {
        Spacing = 32;
        Align = Anchors.Left;
        foreach (var entry in (Entry[])[inspect, submit, cancel, variableAction]) Add(entry);
        Add(new FocusListener(this));
    }

    void Show(NavigatableInteractionInfo? info)
    {
        if (ControllerManager.IsTouch || info is { ShowInLegend: false }) info = null;

        inspect.Show(info?.InspectVerb);
        submit.Show(info?.SubmitVerb);
        cancel.Show(info?.CancelVerb);
        variableAction.Show(info?.VariableActionVerb);
    }

    /// <summary>
    /// One entry in the on-screen row of control hints: a button glyph and a word for what the button does. Hidden
    /// while that word is empty.
    /// </summary>
    sealed class Entry : Row
    {
        readonly Label verbLabel = new() { Colour = UIColours.Cream, WordWrap = false };

        public Entry(int action)
        {
            Spacing = 12;
            Align = Anchors.Left;
            Active = false;
            Add(new ButtonPrompt(action));
            Add(verbLabel);
        }

        public void Show(Text? verb)
        {
            verbLabel.Text = verb ?? Text.None;
            Active = verbLabel.CharacterCount > 0;
        }
    }

    /// <summary>Updates the button legend when the focused element or its verbs change, or touch takes over.</summary>
    sealed class FocusListener(Legend legend) : Component
    {
        protected override void OnEnabled()
        {
            NavigatableElement.OnInteractionInfoChanged += legend.Show;
            ControllerManager.OnControllerTypeChanged += HideUnderTouch;

            var focused = NavigatableBase.currentElement.Alive;
            legend.Show(focused is { Selected: true } ? focused.InteractionInfo : null);
        }

        protected override void OnDisabled()
        {
            NavigatableElement.OnInteractionInfoChanged -= legend.Show;
            ControllerManager.OnControllerTypeChanged -= HideUnderTouch;
        }

        void HideUnderTouch(RealControllerType device)
        {
            if (device is RealControllerType.Touch) legend.Show(null);
        }
    }
}
