namespace Engine;

/// <summary>
/// A text effect that draws each letter as a piece of hand-cut card, with an outline, a visible thickness, a drop
/// shadow and a slight tilt.
/// </summary>
public sealed record CardLetterStyle(Colour EdgeColour, Colour SideColour)
{
    /// <summary>The number of letters after which the tilts of cut-out card letters repeat.</summary>
    public const int TiltCycle = 9;

    // In multiples of the font size.
    internal const float EdgeWidth = 0.022f, Thickness = 0.05f, ShadowDrop = 0.105f, ShadowBlur = 0.04f;

    internal const float DegreesPerTiltStep = 0.55f;
    internal static readonly Colour ShadowColour = "#2E2A3A80";

    /// <summary>
    /// Returns the tilt of a letter in text that is styled as cut-out card, in steps from -4 to 4. The letter's index
    /// scatters the tilt, so that it looks random.
    /// </summary>
    internal static int GetTiltSteps(int index) => index * 5 % TiltCycle - 4;
}
