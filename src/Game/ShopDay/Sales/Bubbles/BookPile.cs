using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The pile of books that a visitor has bought, as shown in a sale bubble. Its origin is the middle of its foot, and it
/// moves in game time.
/// </summary>
public sealed class BookPile : UIObject
{
    // Lengths are in pile units, and the width varies by a fraction.
    const float BOOK_HEIGHT = 0.45f, BOOK_WIDTH_VARIATION = 0.1f, BOOK_X_VARIATION = 0.1f, DropHeight = 2;

    const float Unit = 40;                  // canvas units per pile unit
    const float MaxHeight = 64;             // of the whole pile in canvas units; more books make all thinner
    const float DropSeconds = 0.25f, AppearSeconds = 0.05f, FadeSeconds = 0.2f;
    const float PackSeconds = 0.5f, PackInterval = 0.07f, PackedScale = 0.4f;
    const float SlideSoundAt = 0.13f;       // seconds into the drop, so that the sound's thump meets the landing
    const float SemitonesPerBook = 2, MaxSemitones = 5;

    static readonly Vector2 bookSize = new(64, 21);

    readonly PoolProvider<Image> pool;
    readonly List<Image> books = [];

    public BookPile() : base("Pile")
    {
        Size = default;
        pool = new(this, static () => new Image("kit/pile-book")
        {
            Size = bookSize, Pivot = new(0.5f, 0), IsHitTarget = false,
            Components = [new ImageColorValueSetter { genre = Genre.Crime }],
        });
        pool.GetAmountAndReset(3);
    }

    /// <summary>Raised when a dropped book has landed on the pile.</summary>
    public event Action? OnLanded;

    public IReadOnlyList<Image> Books => books;

    /// <summary>Lets a book of a genre fall on the pile. The coin rings a little higher for each further one.</summary>
    public void Drop(Genre genre)
    {
        int below = books.Count;
        var book = pool.Get();
        books.Add(book);
        book.SiblingIndex = Children.Count;
        book.Get<ImageColorValueSetter>()!.SetTarget(genre);
        book.LocalScale = Vector3.One;
        book.Width = bookSize.X * (1 + Vary(BOOK_WIDTH_VARIATION));
        LocalScale = new(1, MathF.Min(1, MaxHeight / (below * BOOK_HEIGHT * Unit + bookSize.Y)), 1);

        var rest = new Vector2(Vary(BOOK_X_VARIATION), below * BOOK_HEIGHT) * Unit;
        var start = UIMotion.IsReduced ? rest : rest + new Vector2(0, DropHeight * Unit);
        Animate(book, AppearSeconds, progress => book.Alpha = progress);
        Animate(book, SlideSoundAt, static _ => { }, done: () => SaleSounds.Play("sound_BookSold", this));
        Animate(book, DropSeconds, progress => book.Offset = Vector2.Lerp(start, rest, progress), Easing.InExpo, Land);

        void Land()
        {
            SaleSounds.Play("sound_Coin", this, MathF.Min(below * SemitonesPerBook, MaxSemitones));
            OnLanded?.Invoke();
        }
    }

    /// <summary>Sends the books one after another into a bag, in which they vanish.</summary>
    /// <param name="bag">The position of the bag's opening, relative to the pile's foot.</param>
    /// <param name="onPacked">Called for each book that arrives, with whether it is the last.</param>
    public void Collapse(Vector2 bag, Action<bool> onPacked)
    {
        foreach (var (index, book) in books.Index())
        {
            var start = book.Offset;
            Animate(book, PackSeconds, Move, Easing.InExpo, Arrive, delay: index * PackInterval);

            void Move(float progress)
            {
                book.Offset = Vector2.Lerp(start, bag, progress);
                book.LocalScale = new(float.Lerp(1, PackedScale, progress));
            }

            void Arrive()
            {
                book.Active = false;
                onPacked(index == books.Count - 1);
            }
        }
    }

    /// <summary>Fades the whole pile to an opacity.</summary>
    public void FadeTo(float alpha)
    {
        Tween.StopAll(this);
        float start = Alpha;
        if (start != alpha) Animate(this, FadeSeconds, progress => Alpha = float.Lerp(start, alpha, progress));
    }

    /// <summary>Removes all books at once.</summary>
    public void Clear()
    {
        foreach (var book in books) Tween.StopAll(book);
        books.Clear();
        pool.HideAll();
    }

    static float Vary(float variation) => Rng.PresentationSource.NextFloat(-variation, variation);

    static void Animate(
        UIObject target, float seconds, Action<float> apply, Ease? ease = null, Action? done = null, float delay = 0) =>
        Tween.Run(target, seconds, apply, ease, delay, usesScaledTime: true, done);
}
