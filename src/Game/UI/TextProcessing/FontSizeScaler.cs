using Engine;

namespace Game;

/// <summary>A component that sets long texts of its label in a smaller font than short ones.</summary>
public sealed class FontSizeScaler : TextPostprocessor
{
    public float BaseSize { get; init; } = 50;

    /// <summary>The factor on the base size, over the number of characters.</summary>
    public Curve FontSizeMultiplierOverTextLength { get; init; } = new([0, 1], [50, 0.8f]);

    protected override void PostProcessText(Label label) =>
        label.FontSize = BaseSize * FontSizeMultiplierOverTextLength.Evaluate(label.CharacterCount);
}
