namespace Game;

/// <summary>In a word each, what the player's buttons do to the thing that has the focus. Texts by their keys; an empty one is not shown.</summary>
public sealed record NavigatableInteractionInfo(
    string SubmitVerb = "Submit", string CancelVerb = "Cancel", string InspectVerb = "", string VariableActionVerb = "");
