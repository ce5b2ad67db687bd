using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset that says how the books of one genre are shaped on a shelf.</summary>
public sealed class BookVisualizationConfig : Asset
{
    // The sizes of the smallest and the largest book, in metres.
    const float _MIN_WIDTH = 0.0369f, _MAX_WIDTH = 0.5f;
    const float _MIN_HEIGHT = 0.3f, _MAX_Height = 1;

    /// <summary>The lowest and highest depth of a book, in percent of its shelf's depth.</summary>
    public Vector2 depthRange = new(0, 100);

    /// <summary>The lowest and highest roundness of a book's spine, in percent.</summary>
    public Vector2 roundnessRange = new(0, 100);

    /// <summary>Returns the config of one of the seven genres, the asset "bookLook_" plus the genre's name.</summary>
    public static BookVisualizationConfig Of(Genre genre) =>
        CMSManager.Get<BookVisualizationConfig>($"bookLook_{genre}");

    /// <summary>Creates the look of a title, which is the same each time. All sizes are in metres.</summary>
    /// <param name="title">The index of the title, from which height, depth and cover follow.</param>
    /// <param name="heightRange">The lowest (x) and highest (y) height.</param>
    public BookLook Apply(int title, float width, Vector2 heightRange, float shelfDepth)
    {
        return new(
            Size: new(
                Math.Clamp(width, _MIN_WIDTH, _MAX_WIDTH),
                Math.Clamp(Choose(heightRange, 0), _MIN_HEIGHT, _MAX_Height),
                shelfDepth * Choose(depthRange, 1) / 100),
            Roundness: Choose(roundnessRange, 2) / 100,
            Cover: Choose(new(0, 1), 3));

        float Choose(Vector2 range, int trait)
        {
            const int Traits = 4;
            uint hash = (uint)Rng.Hash(title * Traits + trait);
            return float.Lerp(range.X, range.Y, (float)hash / uint.MaxValue);
        }
    }
}

/// <summary>The look of one book on a shelf.</summary>
/// <param name="Size">Width, height and depth in metres.</param>
/// <param name="Roundness">How strongly the spine is shaded as rounded, from 0 to 1.</param>
/// <param name="Cover">A number from 0 to 1 from which the book shader picks the style and shade of the cover.</param>
public readonly record struct BookLook(Vector3 Size, float Roundness, float Cover);
