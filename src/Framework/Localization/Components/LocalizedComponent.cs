using Engine;

namespace Framework;

/// <summary>
/// Base class of components that give their object the current language's version of something. Labels need none for
/// their texts.
/// </summary>
public abstract class LocalizedComponent : Component, IContentComponent
{
    /// <summary>The text key under which each language names its version.</summary>
    public required LocalizedString key;

    /// <summary>Changes the text key, and applies the version that it names at once.</summary>
    public void SetKey(LocalizedString newKey)
    {
        key = newKey;
        Apply();
    }

    /// <summary>Applies a version to the object.</summary>
    /// <param name="address">What the current language's text says, or null if it lacks the key.</param>
    protected abstract void ApplyLocalizedProperty(string? address);

    protected override void OnEnabled()
    {
        LocalizationManager.onLanguageChanged += Apply;
        Apply();
    }

    protected override void OnDisabled() => LocalizationManager.onLanguageChanged -= Apply;

    void Apply() => ApplyLocalizedProperty(key.GetBaseStrings().FirstOrDefault());
}
