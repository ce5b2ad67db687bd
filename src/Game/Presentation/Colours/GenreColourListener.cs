using Engine;

namespace Game;

/// <summary>Calls back when it is enabled, and whenever the player changes the colour of a genre.</summary>
public sealed class GenreColourListener(Genre genre, Action apply) : Component
{
    protected override void OnEnabled()
    {
        genre.ToSettingID().Subscribe(apply);
        apply();
    }

    protected override void OnDisabled() => genre.ToSettingID().Unsubscribe(apply);
}
