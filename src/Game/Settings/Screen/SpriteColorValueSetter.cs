using Engine;

namespace Game;

/// <summary>Keeps a sprite in the world in the player's colour of a genre.</summary>
public sealed class SpriteColorValueSetter : Component
{
    public required Genre genre;

    /// <summary>The sprite that is coloured. By default the one on the same object.</summary>
    public SpriteRenderer imageTarget { get => field ??= Object.Get<SpriteRenderer>()!; init; }

    protected override void OnEnabled()
    {
        genre.ToSettingID().Subscribe(Apply);
        Apply();
    }

    protected override void OnDisabled() => genre.ToSettingID().Unsubscribe(Apply);

    void Apply() => imageTarget.Colour = genre.ToColor();
}
