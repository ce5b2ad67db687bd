using Engine;

namespace Framework;

/// <summary>A component that sets long texts of its label in a smaller font than short ones.</summary>
public sealed class FontSizeScaler : TextPostprocessor, IContentComponent
{
    public float baseSize { get; init; } = 50;

    /// <summary>The factor on the base size, over the number of characters.</summary>
    public Curve fontSizeMultiplierOverTextLength { get; init; } = new([0, 1], [50, 0.8f]);

    protected override void PostProcessText(Label label) =>
        label.FontSize = baseSize * fontSizeMultiplierOverTextLength.Evaluate(label.CharacterCount);
}
