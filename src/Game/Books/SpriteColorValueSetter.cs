using Engine;

namespace Game;

/// <summary>Keeps a sprite in the world in the player's colour of a genre.</summary>
public sealed class SpriteColorValueSetter : GenreColourFollower, IContentComponent
{
    /// <summary>The sprite that is coloured.</summary>
    public required SpriteRenderer imageTarget;

    protected override void Apply() => imageTarget.Colour = genre.ToColor();
}
