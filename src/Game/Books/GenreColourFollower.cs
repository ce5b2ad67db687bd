using Engine;
using Framework;

namespace Game;

/// <summary>Base class of components that follow the colour which the player has chosen for a genre.</summary>
public abstract class GenreColourFollower : Component
{
    public required Genre genre;

    protected override void OnEnabled()
    {
        genre.ToSettingID().Subscribe(Apply);
        Apply();
    }

    protected override void OnDisabled() => genre.ToSettingID().Unsubscribe(Apply);

    /// <summary>Shows the colour. Called when the component is enabled, and after every change.</summary>
    protected abstract void Apply();
}

/// <summary>
/// Calls back when it is enabled, and whenever the player changes the colour of a genre or the language, which can have
/// icons of its own.
/// </summary>
public sealed class GenreColourListener(Action apply) : GenreColourFollower
{
    protected override void OnEnabled()
    {
        LocalizationManager.onLanguageChanged += apply;
        base.OnEnabled();
    }

    protected override void OnDisabled()
    {
        LocalizationManager.onLanguageChanged -= apply;
        base.OnDisabled();
    }

    protected override void Apply() => apply();
}
