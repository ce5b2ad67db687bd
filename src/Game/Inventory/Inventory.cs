using Engine;
using Framework;

namespace Game;

/// <summary>
/// The saved economy of a run: money, books in storage, the shop's shelves and the unlocked places. Every sale goes
/// through it, and it books all changes of money into the day's statistics.
/// </summary>
[Kind("Gameplay.InventorySystem.Inventory")]
public sealed class Inventory : SaveableSingleton<Inventory>, IRangeChecked
{
    public aint money = 42069;

    /// <summary>The number of books in storage, indexed by genre. Shelved books are not included.</summary>
    public aint[] storage = [1000, 1000, 1000, 1000, 1000, 1000, 1000];

    public ShelfManager shelfManager = new();
    public LoadableList<LocationTemplate> UnlockedLocations = new();

    int previousMoney;

    /// <summary>Raised with a place's asset name when the place is unlocked.</summary>
    public static event Action<string>? OnLocationUnlocked;

    /// <summary>Raised when a place is unlocked, after <see cref="OnLocationUnlocked"/>.</summary>
    public static event Action<LocationTemplate>? OnLocationUnlockedTemplate;

    /// <summary>Raised when the last book of a genre leaves storage, and when one is asked for in vain.</summary>
    public static event Action<Genre>? OnGenreEmpty;

    /// <summary>Raised for every book sold, after money, shelves and statistics have been updated.</summary>
    public static event Action<Genre>? OnSale;

    /// <summary>The property that is the price of one book.</summary>
    public static BoostableProperty MoneyPerBook => CMSManager.Get<BoostableProperty>("property_MoneyPerBook");

    bool IRangeChecked.IsInRange =>
        storage.Length == GenreUtility.GENRE_COUNT && Array.TrueForAll(storage, static books => books >= 0);

    /// <summary>Fires the event asset that announces the sale of a book of a genre, if there is one.</summary>
    public static void InvokeGenreEvent(Genre genre) => ScriptableEvent.TryInvoke($"event_On{genre}Sold");

    /// <summary>
    /// Sells a random shelved book of a genre at the price per book times a multiplier, rounded half to even. If the
    /// shelves hold none, it warns and returns false, but the sale is still paid and counted.
    /// </summary>
    /// <param name="bookID">The id of the sold book, or 0 if none was found.</param>
    public bool SellBook(Genre genre, float localMoneyPerBookMultiplier, out int bookID)
    {
        bookID = 0;
        if (!genre.IsRealOrWarn()) return false;

        money.Add((int)MathF.Round(MoneyPerBook.GetValue() * localMoneyPerBookMultiplier));

        bool wasShelved = shelfManager.TryRemoveGenreFromShelves(genre, out bookID);
        if (!wasShelved) Log.Warning("No book to remove was found.");

        AnnounceSale(genre);
        return wasShelved;
    }

    /// <summary>
    /// Sells the book at one shelf position at the price per book, rounded towards zero. An empty position only logs a
    /// warning.
    /// </summary>
    public void SellBook(ShelfData shelf, int index)
    {
        var genre = shelf.GetGenre(index);
        if (genre == Genre.None)
        {
            Log.Warning($"[Inventory] There is no book to sell at position {index} of {shelf.shelfID}.");
            return;
        }

        money.Add((int)MoneyPerBook.GetValue());
        shelf.RemoveBook(index);
        AnnounceSale(genre);
    }

    /// <summary>
    /// Adds books to storage and counts them as bought today. A negative amount removes books, at most all there are.
    /// </summary>
    public void AddGenreToStorage(Genre genre, int amount)
    {
        if (!genre.IsRealOrWarn()) return;

        var books = storage[(int)genre];
        books.Set(Math.Max(0, books + amount));
        if (amount > 0) DayData.Today.BooksBought[(int)genre] += amount;
    }

    /// <summary>Adds books of all genres to storage, given as seven amounts indexed by genre.</summary>
    public void AddBooksToStorage(int[] books)
    {
        foreach (var genre in GenreUtility.All) AddGenreToStorage(genre, books[(int)genre]);
    }

    /// <summary>Returns a random genre of which storage holds a book, or <c>Crime</c> if storage is empty.</summary>
    public Genre GetRandomAvailableGenre() =>
        Cards.RandomEntry(Array.FindAll(GenreUtility.All, genre => storage[(int)genre] > 0));

    /// <summary>Returns the number of books that the player owns, in storage and on the shelves together.</summary>
    public int TotalBooks() => GenreUtility.All.Sum(TotalBooks);

    /// <summary>Returns the number of books of one genre in storage and on the shelves together.</summary>
    public int TotalBooks(Genre genre) => storage[(int)genre] + shelfManager.InShelves[(int)genre];

    /// <summary>Unlocks a place and marks it as new. Does nothing if it is unlocked already.</summary>
    public void AddLocation(LocationTemplate location)
    {
        if (IsLocationUnlocked(location)) return;

        Newable<LocationTemplate>.Instance.Add(location);
        UnlockedLocations.Add(location);

        OnLocationUnlocked.InvokeSafely(location.name, nameof(Inventory));
        OnLocationUnlockedTemplate.InvokeSafely(location, nameof(Inventory));
        location.SetOccured(LocationTemplate.OC_UNLOCKED);
    }

    public bool IsLocationUnlocked(LocationTemplate location) => UnlockedLocations.Contains(location);

    /// <summary>Returns how many unlocked places are neither hidden nor closed today.</summary>
    public int GetAvailableLocationsCount() => UnlockedLocations.Items.Count(static location => location.IsAvailable);

    internal static void RaiseGenreEmpty(Genre genre) => OnGenreEmpty.InvokeSafely(genre, nameof(Inventory));

    protected override void OnPostLoad()
    {
        shelfManager.Init();
        previousMoney = money;
        money.OnValueChanged += BookMoneyChange;
    }

    protected override void OnPreDispose()
    {
        OnLocationUnlocked = null;
        OnLocationUnlockedTemplate = null;
        OnGenreEmpty = null;
        OnSale = null;
    }

    static void AnnounceSale(Genre genre)
    {
        DayData.Today.BooksSold[(int)genre] += 1;
        GameState.OnSale(MoneyPerBook.GetValue());
        OnSale.InvokeSafely(genre, nameof(Inventory));
        InvokeGenreEvent(genre);
    }

    void BookMoneyChange(int newValue)
    {
        int difference = newValue - previousMoney;
        previousMoney = newValue;

        if (difference < 0) DayData.Today.MoneySpent -= difference;
        else DayData.Today.MoneyEarned += difference;
    }
}
