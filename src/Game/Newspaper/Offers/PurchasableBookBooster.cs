using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>An offer that is a box of books, whose genres are partly up to dice.</summary>
public sealed class PurchasableBookBooster : PurchasableObjectTemplate
{
    [RequiredInContent] public BoosterElement[] boosterElements = [];

    /// <summary>The fewest books in the box. If the dice give fewer, the first element adds the rest.</summary>
    public ushort minBookCount = 20;

    public ushort maxBookCount = 50;

    /// <summary>Whether the reveal has the colour of the first element's genre.</summary>
    public bool mainColorIsTopGenre;

    public PurchasableBookBooster() => uiPurchasingHandlerTemplate = new BookBoosterReveal();

    protected override bool OverridesColor => mainColorIsTopGenre && boosterElements.Length > 0;

    /// <summary>Rolls the content of one box, and returns the number of books of each genre.</summary>
    public int[] Open()
    {
        int[] books = new int[GenreUtility.GENRE_COUNT];
        int total = 0;
        foreach (var element in boosterElements)
        {
            int amount = Math.Clamp(element.Open(), 0, maxBookCount - total);
            books[(int)element.genre] += amount;
            total += amount;
        }

        if (boosterElements.Length > 0 && total < minBookCount)
            books[(int)boosterElements[0].genre] += minBookCount - total;

        return books;
    }

    public override Delivery CreateDelivery() => new BookDelivery(Open());

    protected override void Validate()
    {
        base.Validate();
        if (minBookCount > maxBookCount)
            throw new ContentError($"{minBookCount} is more than maxBookCount", $".{nameof(minBookCount)}");
    }

    protected override Colour GetColor(Random generator) =>
        OverridesColor ? boosterElements[0].genre.ToColor() : base.GetColor(generator);
}

/// <summary>The books of one genre in a box: a fixed number, and some that dice decide.</summary>
public sealed class BoosterElement
{
    const int MaxDiceSum = 999, MaxRolledBooks = 100;

    [DeniedValues(Genre.None, Genre.All)] public Genre genre;
    [Range(0, int.MaxValue)] public int baseAmount;

    /// <summary>The number of six-sided dice.</summary>
    public int additionalD6;

    /// <summary>The number that is added to the sum of the dice. Together they never take books away.</summary>
    public int d6Modificator;

    /// <summary>Rolls the number of books.</summary>
    public int Open()
    {
        int rolled = Dice.RollMultipleDX(6, additionalD6, 0, 0, -MaxDiceSum, MaxDiceSum) + d6Modificator;
        return baseAmount + Math.Clamp(rolled, 0, MaxRolledBooks);
    }
}
