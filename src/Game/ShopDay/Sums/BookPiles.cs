using Engine;
using Framework;

namespace Game;

/// <summary>
/// A bar chart of a day's sales: on a plank stands one pile for each genre, with one book for each sale. The books can
/// be dropped onto their piles one by one.
/// </summary>
sealed class BookPiles : UIObject, IDataVisualization
{
    const float PileSpacing = 102, PlankWidth = 726, PlankTop = 80;
    const float BookWidth = 82, BookPitch = 20, MaxPileHeight = 220;

    /// <summary>How far the outlines of neighbouring books overlap, as a share of a book's thickness.</summary>
    const float BookOverlap = 0.15f;

    const float MaxSideShift = 6;

    /// <summary>A book falls from this height, while so many of the next books begin their own fall.</summary>
    const float DropHeight = 60, BooksInTheAir = 2;

    readonly Pile[] piles = [.. GenreUtility.All.Select(static genre => new Pile(genre))];

    public BookPiles()
    {
        Size = new(PlankWidth, PlankTop + MaxPileHeight);
        Add(new Image("kit/plank")
        {
            Anchor = Anchors.Bottom, Pivot = new(0.5f, 1), Offset = new(0, PlankTop), Size = new(PlankWidth, 16),
        });

        foreach (var (i, genre) in GenreUtility.All.Index())
        {
            float x = (i - (piles.Length - 1) / 2f) * PileSpacing;
            Add(new GenreIcon(genre, size: 50)
            {
                Anchor = Anchors.Bottom, Offset = new(x, 6),
                Components = [new Tooltip(new GenreTooltip(genre)) { tooltipType = TooltipType.Immediate }],
            });
            Add(piles[i]).Offset = new(x, PlankTop - 1);
        }
    }

    /// <summary>The number of books that lie on their piles.</summary>
    public int LandedCount { get; private set; }

    public void Apply(DayData data)
    {
        Active = true;
        float pitch = MathF.Min(BookPitch, MaxPileHeight / Math.Max(1, data.BooksSold.Max()));
        foreach (var (pile, sold) in piles.Zip(data.BooksSold)) pile.SetBooks(sold, pitch);
        Drop(1);
    }

    public void Hide() => Active = false;

    /// <summary>Shows a moment of the books' fall, from 0 before the first to 1 after the last.</summary>
    public void Drop(float progress)
    {
        int total = 0;
        foreach (var pile in piles) total += pile.Count;

        float released = progress * (total + BooksInTheAir - 1);
        LandedCount = 0;
        foreach (var pile in piles)
        {
            pile.Release(released);
            released -= pile.Count;
            LandedCount += pile.LandedCount;
        }
    }

    /// <summary>One genre's pile of books. Once all have landed, their number stands above it.</summary>
    sealed class Pile : UIObject
    {
        static readonly Picture book = "kit/pile-book";

        readonly Genre genre;
        readonly NumberText number = new() { Anchor = Anchors.Bottom, FontSize = 30, WordWrap = false };
        float pitch = BookPitch;
        float released;

        public Pile(Genre genre) : base($"Pile_{genre}")
        {
            this.genre = genre;
            Anchor = Anchors.Bottom;
            Size = new(BookWidth, MaxPileHeight);
            Add(number);
        }

        public int Count { get; private set; }
        public int LandedCount { get; private set; }

        public void SetBooks(int count, float bookPitch)
        {
            Count = count;
            pitch = bookPitch;
            ShowLanded(0);
        }

        /// <param name="books">How many of the pile's books have begun to fall; may lie outside its range.</param>
        public void Release(float books)
        {
            released = books;
            RequestRedraw();

            int landed = Math.Clamp((int)(books - BooksInTheAir + 1), 0, Count);
            if (landed != LandedCount) ShowLanded(landed);
        }

        protected override void Draw(UIBatcher batcher)
        {
            var colour = genre.ToColor();
            for (int i = 0; i < Count && i < released; i++)
            {
                float fall = MathF.Min((released - i) / BooksInTheAir, 1);
                float shift = MaxSideShift * MathF.Sin(2.4f * i + 1.7f * (int)genre);     // untidy, but the same daily
                float y = i * pitch + DropHeight * (1 - fall * fall);
                var bounds = new Rectangle(shift - BookWidth / 2, y, BookWidth, pitch * (1 + BookOverlap));
                batcher.Draw(book, bounds, colour with { A = MathF.Min(2 * fall, 1) });
            }
        }

        protected override void DrawAllStates(UIBatcher batcher) =>
            batcher.Draw(book, new(0, 0, BookWidth, BookPitch * (1 + BookOverlap)), Colour.White);

        void ShowLanded(int landed)
        {
            LandedCount = landed;
            number.Active = landed == Count;       // the falling books would cross it
            number.Text = Text.Number(landed);
            number.Colour = landed > 0 ? UIColours.Ink : UIColours.FadedInk;
            number.Offset = new(0, landed * pitch + 6);
        }
    }
}
