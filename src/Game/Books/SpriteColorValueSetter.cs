using Engine;

namespace Game;

/// <summary>Keeps a sprite in the world in the player's colour of a genre.</summary>
public sealed class SpriteColorValueSetter : GenreColourFollower
{
    /// <summary>The sprite that is coloured. By default the one on the same object.</summary>
    public SpriteRenderer imageTarget { get => field ??= Object.Get<SpriteRenderer>()!; init; }

    protected override void Apply() => imageTarget.Colour = genre.ToColor();
}
