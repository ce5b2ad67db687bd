using Engine;

namespace Framework;

/// <summary>
/// The verbs that the button legend shows for the focused element, one for each input action. An empty verb hides its
/// button.
/// </summary>
public sealed record NavigatableInteractionInfo
{
    public Text SubmitVerb { get; init; } = Text.Key("Submit");
    public Text CancelVerb { get; init; } = Text.Key("Cancel");
    public Text InspectVerb { get; init; } = Text.None;
    public Text VariableActionVerb { get; init; } = Text.None;

    /// <summary>
    /// Whether the verb for submitting is also shown below the focus indicator, for things whose screen has no legend.
    /// </summary>
    public bool ShowInOutline { get; init; }

    /// <summary>Whether the legend shows the verbs, where a screen has one.</summary>
    public bool ShowInLegend { get; init; } = true;
}
