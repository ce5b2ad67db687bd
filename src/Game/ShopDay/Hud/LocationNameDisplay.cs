using Engine;
using Framework;

namespace Game;

/// <summary>Writes the name of the current place and today's date into a label.</summary>
public sealed class LocationNameDisplay : Component
{
    /// <summary>The sentence, with the token $Location and those of a date.</summary>
    public LocalizedString grammar = "Location_Date_Grammar";

    /// <summary>Called each time the component is enabled, once the text is written.</summary>
    public Action? onStart;

    public Label? text;

    protected override void OnEnabled()
    {
        OnLanguageChanged();
        onStart?.Invoke();
        LocalizationManager.onLanguageChanged += OnLanguageChanged;
    }

    protected override void OnDisabled() => LocalizationManager.onLanguageChanged -= OnLanguageChanged;

    void OnLanguageChanged()
    {
        if (Location.Template is not { } location) return;

        BaseReplacementPair[] pairs =
            [new StaticReplacementPair("$Location", location.GetName()), .. Date.Today.ReplacementPairs];
        text?.Text = Text.Plain(grammar.GetModifiedProperty(pairs));
    }
}
