using Engine;
using Framework;

namespace Game;

/// <summary>
/// Reveals a box of books: the box drops, shakes and opens, and one pile for each genre flies out, the smallest first.
/// Each pile's books are in storage as soon as they have been counted.
/// </summary>
public sealed class BookBoosterPurchasingDisplay : PurchaseDisplayBase
{
    const float DropHeight = 260, DropSeconds = 0.3f, ShakeSeconds = 0.4f;

    // The pictures of the box are squares that it does not fill, more so with its lid open.
    const float ShutSize = 300, OpenSize = 390, ShutBottom = -30, OpenBottom = -99;

    const float _delayBetweenGenres = 0.15f;

    // The piles stand on an arc, which falls off with the square of the distance from the middle.
    const float MaxPileSpacing = 224, MaxArcWidth = 1230, ArcTop = 150, ArcFall = 0.0005f, DegreesPerPile = -4.5f;

    readonly Image box = new(ModelThumbnails.Get("book-box"), "Box")
    {
        Anchor = Anchors.Bottom, Pivot = new(0.5f, 0), Offset = new(0, PlankTop + ShutBottom), Size = new(ShutSize),
    };

    readonly Tween opening;
    BookIcon[] displayedIcons = [];

    public BookBoosterPurchasingDisplay() : base("Box")
    {
        Caption.Alpha = 0;
        opening = new(
            box,
            [
                new(box, DropSeconds, Drop) { Ease = Easing.OutBounce },
                new(box, ShakeSeconds, Shake) { Delay = DropSeconds, Ease = Easing.Linear, OnDone = OpenNext },
            ]);
    }

    public override void Prepare(PurchasableObjectInstance offer)
    {
        if (offer.GetTemplate() is not PurchasableBookBooster booster) return;

        Add(box);
        Add(new Image(ModelThumbnails.Get("book-box-open")) { Size = new(OpenSize) });
        ShowTotal(1234567890);

        var genres = booster.boosterElements.Select(static element => element.genre).Distinct().ToArray();
        foreach (var genre in genres)
        {
            // A box of one genre always makes a large pile.
            for (int count = genres.Length > 1 ? 1 : BookIcon.LargePile; count <= BookIcon.LargePile; count++)
                Add(new BookIcon(genre, count)).Prepare();
        }
    }

    public override void StartState(PurchaseContext context)
    {
        base.StartState(context);
        if (context.delivery is not BookDelivery delivery) return;

        foreach (var genre in GenreUtility.All) Log.Message($"[{genre}] + {delivery.Books[(int)genre]}");

        ShowTotal(delivery.Books.Sum());
        displayedIcons = CreateIcons(delivery);
        Add(box);
        opening.Restart();
    }

    public override void UpdateState(PurchaseContext context)
    {
        if (currentState is PurchaseDisplayState.Closable) return;

        if (currentState is PurchaseDisplayState.SkippedIntro)
        {
            IsComplete = true;
            return;
        }

        currentState = PurchaseDisplayState.SkippedIntro;       // first, so that this press does not close the window
        opening.Finish();
        foreach (var icon in displayedIcons) icon.SkipToEnd();
    }

    /// <summary>Lets the piles fly out of the box.</summary>
    public void OpenNext()
    {
        UISounds.Play("sound_Popup");
        box.Picture = ModelThumbnails.Get("book-box-open");
        box.Size = new(OpenSize);
        box.Offset = new(0, PlankTop + OpenBottom);
        for (int i = 0; i < displayedIcons.Length; i++)
        {
            Add(displayedIcons[i]).SetNumberSmooth(origin: new(0, -DropHeight), delay: i * _delayBetweenGenres);
        }

        if (displayedIcons.Length == 0) CompleteDisplay();
    }

    void ShowTotal(int books)
    {
        Caption.Add(new Image("icons/storage") { Size = new(64, 64) });
        Caption.Add(new BodyText(Text.Key("Notice_In_Storage").With("$Count", books)) { LargeFontSize = 34 });
    }

    BookIcon[] CreateIcons(BookDelivery delivery)
    {
        var genres = GenreUtility.All.Where(genre => delivery.Books[(int)genre] > 0);
        BookIcon[] icons = [.. genres.Select(CreateIcon).OrderBy(static icon => icon.TargetCount)];
        float spacing = MathF.Min(MaxPileSpacing, MaxArcWidth / (icons.Length - 1));
        for (int i = 0; i < icons.Length; i++)
        {
            float position = i - (icons.Length - 1) / 2f;
            float x = position * spacing;
            icons[i].Offset = new(x, ArcTop - ArcFall * x * x);
            icons[i].LocalAngles = new(0, 0, position * DegreesPerPile);
        }
        return icons;

        BookIcon CreateIcon(Genre genre) =>
            new(genre, delivery.Books[(int)genre]) { onComplete = () => OnCounted(delivery, genre) };
    }

    void OnCounted(BookDelivery delivery, Genre genre)
    {
        delivery.HandOver(genre);
        if (Array.TrueForAll(displayedIcons, static icon => icon.complete)) CompleteDisplay();
    }

    void CompleteDisplay()
    {
        UISounds.Play("sound_ShelfFull");
        Caption.FadeIn(UIMotion.ReleaseSeconds);
        if (currentState is not PurchaseDisplayState.Intro) return;

        currentState = PurchaseDisplayState.Closable;
        IsComplete = true;
    }

    void Drop(float progress) => box.Offset = new(0, PlankTop + ShutBottom + DropHeight * (1 - progress));

    void Shake(float progress) =>
        box.LocalAngles = new(0, 0, 4 * MathF.Sin(progress * 2 * MathF.Tau) * (1 - progress));
}
