using Engine;

namespace Game;

/// <summary>Gives its image a picture that differs from language to language: the text of the key is the picture's address.</summary>
public sealed class LocalizedImageComponent(LocalizedString sprite) : Component
{
    public void SetKey(LocalizedString key)
    {
        sprite = key;
        Show();
    }

    protected override void OnEnabled()
    {
        LocalizationManager.onLanguageChanged += Show;
        Show();
    }

    protected override void OnDisabled() => LocalizationManager.onLanguageChanged -= Show;

    void Show() => ((Image)Object).Picture = sprite.GetBaseStrings() is [var address, ..] ? (Picture)address : null;
}
