using Engine;

namespace Framework;

/// <summary>A component that calls back after the text of its label has changed.</summary>
public sealed class EventOnPostProcessor(Action onTextChanged) : TextPostprocessor
{
    protected override void PostProcessText(Label label) => onTextChanged();
}
