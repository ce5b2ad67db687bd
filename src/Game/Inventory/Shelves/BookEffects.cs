using Engine;
using Framework;

namespace Game;

/// <summary>An effect that gives the player new books of one genre.</summary>
public sealed class AddBooks : LastingEffect, IDescribable
{
    public Genre _genre;
    public int amount;
    public Target _target;

    public string GetDescription(GameplayEffect gameplayEffect) =>
        (_target == Target.Storage ? "Effect_Add_Books" : "Effect_Add_Books_Shelf").Localize(
            new StaticReplacementPair("$Amount", amount.ToIntString()),
            new StaticReplacementPair("$Genre", _genre.ToGenreString()));

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (_target == Target.Storage) Inventory.Instance.AddGenreToStorage(_genre, amount);
        else Inventory.Instance.shelfManager.AddGenreToShelves(_genre, amount);
    }

    /// <summary>Where new books go.</summary>
    public enum Target
    {
        /// <summary>Into the empty positions of the shop's shelves, and into storage when these are full.</summary>
        Shelf,

        Storage,
    }
}

/// <summary>
/// An effect that now and then gives the player one book. Its chance is that of the property "Book Return Chance",
/// multiplied by the carrier's attributes.
/// </summary>
public sealed class ReturnBooks : LastingEffect, IDescribable
{
    const string ChanceProperty = "property_Book Return Chance";

    /// <summary>The genre of the book. For <c>All</c>, each book is of a random one.</summary>
    public Genre genreToReturn;

    /// <summary>Whether the book goes onto the shelves if they have room. If not, it goes into storage.</summary>
    public bool tryPlaceIntoShelves = true;

    /// <summary>The description, with the tokens "$ReturnChance" and "$ReturnBook".</summary>
    public LocalizedString returnBooksChance = "Effect_Return_Books";

    public string GetDescription(GameplayEffect gameplayEffect)
    {
        var chance = FindChance();
        return returnBooksChance.GetModifiedProperty(
            new StaticReplacementPair(
                "$ReturnChance", chance?.FormatValue(chance.GetValue() * gameplayEffect.GetModifiers()) ?? ""),
            new StaticReplacementPair("$ReturnBook", genreToReturn.ToGenreString()));
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        float chance = (FindChance()?.GetValue() ?? 0) * gameplayEffect.GetModifiers();
        if (genreToReturn == Genre.None || Rng.Float() >= chance) return;

        var genre = genreToReturn == Genre.All ? GenreUtility.GetRandom() : genreToReturn;
        if (tryPlaceIntoShelves) Inventory.Instance.shelfManager.AddGenreToShelves(genre, 1);
        else Inventory.Instance.AddGenreToStorage(genre, 1);
        Log.Message("Returned book");
    }

    static BoostableProperty? FindChance()
    {
        if (CMSManager.TryGetFirstByPath<BoostableProperty>(ChanceProperty, out var chance)) return chance;

        Log.Warning($"Could not find {ChanceProperty}");
        return null;
    }
}

/// <summary>
/// An effect that replaces every sold book of one genre, or of any genre for <c>All</c>, until it is stopped. Started
/// twice, it replaces each with two.
/// </summary>
public sealed class ReplenishPurchasedBooks : Effect, IStoppableEffect, IDescribable
{
    public Genre genre;

    int starts;

    public string GetDescription(GameplayEffect gameplayEffect) =>
        "Effect_Replenish_Books".Localize(new StaticReplacementPair("$Genre", genre.ToGenreString()));

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        Inventory.OnSale -= Replace;
        starts = 0;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        if (starts++ == 0) Inventory.OnSale += Replace;
    }

    void Replace(Genre sold)
    {
        if (genre == Genre.All || genre == sold) Inventory.Instance.shelfManager.AddGenreToShelves(sold, starts);
    }
}
