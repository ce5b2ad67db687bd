using Engine;

namespace Game;

/// <summary>
/// A component that steps its label through the variants of a text, starting at the first each time it is enabled.
/// </summary>
public sealed class LocalizedAdvanceableText(LocalizedString text) : Component
{
    int currentIndex;

    /// <summary>Called when the component is enabled, just before the text's first variant is shown.</summary>
    public Action? StartedShowing { get; init; }

    /// <summary>Called when a step has reached the text's last variant.</summary>
    public Action? ShowedLast { get; init; }

    /// <summary>Called on the first step past the text's last variant, which stays on screen.</summary>
    public Action? OnCompleted { get; init; }

    /// <summary>Steps the label to the next variant of the text.</summary>
    public void Advance()
    {
        currentIndex++;
        Show();
        if (currentIndex == text.Entries - 1) ShowedLast?.Invoke();
        else if (currentIndex == text.Entries) OnCompleted?.Invoke();
    }

    protected override void OnEnabled()
    {
        currentIndex = 0;
        LocalizationManager.onLanguageChanged += Show;          // another language may have fewer variants
        StartedShowing?.Invoke();
        Show();
    }

    protected override void OnDisabled() => LocalizationManager.onLanguageChanged -= Show;

    void Show()
    {
        var label = (Label)Object;
        label.Text = text;
        label.Variant = Math.Min(currentIndex, text.Entries - 1);
    }
}
