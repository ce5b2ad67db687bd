using Engine;

namespace Framework;

/// <summary>A component that calls back after the text of its label has changed.</summary>
public sealed class EventOnPostProcessor : TextPostprocessor, IContentComponent
{
    public Action? onTextChanged;

    protected override void PostProcessText(Label label) => onTextChanged.InvokeSafely(this);
}
