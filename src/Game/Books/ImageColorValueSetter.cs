using Engine;

namespace Game;

/// <summary>Keeps an image in the player's colour of a genre.</summary>
public sealed class ImageColorValueSetter : GenreColourFollower
{
    /// <summary>The image that is coloured. By default the one that the component lies on.</summary>
    public Image imageTarget { get => field ??= (Image)Object; init; }

    /// <summary>Changes the genre.</summary>
    public void SetTarget(Genre newGenre)
    {
        if (!IsRunning)
        {
            genre = newGenre;
            return;
        }

        OnDisabled();
        genre = newGenre;
        OnEnabled();
    }

    protected override void Apply() => imageTarget.Colour = genre.ToColor();
}
