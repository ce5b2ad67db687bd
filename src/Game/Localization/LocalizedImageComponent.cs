using Engine;

namespace Game;

/// <summary>
/// A component that gives its image the current language's version of a picture. The text of a key is the picture's
/// address; a missing key leaves the image empty.
/// </summary>
public sealed class LocalizedImageComponent(LocalizedString sprite) : Component
{
    /// <summary>Changes the key of the localized picture and shows that picture at once.</summary>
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

    void Show() =>
        ((Image)Object).Picture = sprite.GetBaseStrings() is [var address, ..] ? (Picture)address : null;
}
