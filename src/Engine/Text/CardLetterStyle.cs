namespace Engine;

/// <summary>Makes letters look cut out of card by hand: thick, with a pale edge, a shadow, and none quite upright.</summary>
public sealed record CardLetterStyle(Colour EdgeColour, Colour SideColour)
{
    // in sizes of the text
    internal const float EdgeWidth = 0.022f, Thickness = 0.05f, ShadowDrop = 0.105f, ShadowBlur = 0.04f;
    internal const float DegreesPerTiltStep = 0.55f;
    internal static readonly Colour ShadowColour = "#2E2A3A80";

    /// <summary>From -4 to 4, the same for the same letter of a text.</summary>
    internal static int GetTiltSteps(int number) => number * 5 % 9 - 4;
}
