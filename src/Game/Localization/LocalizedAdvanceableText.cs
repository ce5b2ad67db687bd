using Engine;

namespace Game;

/// <summary>Lets its label show the variants of a text one after the other, from the first whenever it is switched on.</summary>
public sealed class LocalizedAdvanceableText(LocalizedString text) : Component
{
    int currentIndex;

    public Action? StartedShowing { get; init; }
    public Action? ShowedLast { get; init; }

    /// <summary>One step after the last, which stays.</summary>
    public Action? OnCompleted { get; init; }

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
        LocalizationManager.onLanguageChanged += Show;          // another language may need fewer steps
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
