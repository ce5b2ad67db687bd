using Engine;

namespace Framework;

/// <summary>
/// A component that steps its label through the alternative wordings of a localized text, starting at the first each
/// time it is enabled.
/// </summary>
[AttachesTo(typeof(Label))]
public sealed class LocalizedAdvanceableText : LocalizedConditionalTextComponent, IContentComponent
{
    public required LocalizedText text;

    int currentIndex;

    /// <summary>
    /// Called when the component is enabled, just before its label shows the first of a sequence of texts.
    /// </summary>
    public Action? startedShowing { get; set; }

    /// <summary>Called when a label that steps through a sequence of texts has reached the last one.</summary>
    public Action? showedLast { get; set; }

    /// <summary>
    /// Called when a label that steps through a sequence of texts is first advanced past the last one, which stays on
    /// screen.
    /// </summary>
    public Action? onCompleted { get; set; }

    /// <summary>Advances the label to the next of its localized text's alternative wordings.</summary>
    public void Advance()
    {
        currentIndex++;
        Refresh();
        if (currentIndex == text.Entries - 1) showedLast?.Invoke();
        else if (currentIndex == text.Entries) onCompleted?.Invoke();
    }

    public override void Refresh()
    {
        var label = (Label)Object;
        label.Text = text;
        label.Variant = Math.Min(currentIndex, text.Entries - 1);
    }

    protected override void OnEnabled()
    {
        currentIndex = 0;
        LocalizationManager.onLanguageChanged += Refresh;       // another language may have fewer variants
        startedShowing?.Invoke();
        Refresh();
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        LocalizationManager.onLanguageChanged -= Refresh;
        base.OnDisabled();
    }
}
