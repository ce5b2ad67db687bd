using Engine;

namespace Game;

/// <summary>The icon of a genre, which follows the colour that the player has chosen for it.</summary>
public sealed class GenreIcon : Image
{
    public GenreIcon(Genre genre, float size) : base(genre.ToSprite())
    {
        Size = new(size);
        Add(new GenreColourListener(() => Picture = genre.ToSprite()) { genre = genre });
    }
}
