using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Furnishes the shop of the loaded run at random: gains, loses, places and removes things, keeps and sets up layouts,
/// and turns the weather. After every move it checks that nothing was lost or doubled and that no boost is left over.
/// </summary>
public sealed class RandomFurnisher
{
    const int MaxLayouts = 6;

    static readonly Genre[] genres = GenreUtility.All;

    readonly GameHost game;
    readonly Random random;
    readonly HashSet<string> owned;
    readonly int[] books;

    public RandomFurnisher(GameHost game, Random random)
    {
        this.game = game;
        this.random = random;
        owned = [.. Slots.Instance.ownedItems.Items.Select(static item => item.name)];
        books = CountBooks();
    }

    /// <summary>The last move, such as "placed: item_Fern in slot_Top1".</summary>
    public string LastMove { get; private set; } = "none:";

    static SlotReferenceCollection Shop => ShopManager.CurrentShopSlots!;
    static List<SaveablePreset> Layouts => ShopPresetManager.Instance.savedPresets;

    /// <summary>Describes where everything stands and what it does. A restart of the game must not change it.</summary>
    public static string Describe()
    {
        using var slots = Shop.GetAllSubSlots();
        return string.Join('\n',
        [
            .. Slots.Instance.ownedItems.Items.Select(static item => $"owns {item.name}").Order(),
            .. slots.Select(static slot => $"{slot.name} has {slot.GetItem()?.name ?? "nothing"}").Order(),
            .. CMSManager.GetAtomsOfType<BoostableProperty>()
                .Select(static property => $"{property.name} is {property.GetValue()}"),
            .. Inventory.Instance.shelfManager.equippedShelves
                .Select(static shelf => $"{shelf.Key.name} holds {string.Join(' ', shelf.Value.distribution)}").Order(),
        ]);
    }

    /// <summary>Turns the weather to one by its name, as after a restart, which draws the day's weather anew.</summary>
    public void TurnWeatherTo(string weather)
    {
        LastMove = $"weather: {weather}";
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>(weather));
        Settle();
    }

    /// <summary>Makes one random move and checks the shop after it.</summary>
    public void Move()
    {
        switch (random.Next(20))
        {
            case < 3: Gain(); break;
            case < 12: Place(); break;
            case < 15: Remove(); break;
            case 15: Lose(); break;
            case 16: KeepLayout(); break;
            case 17 or 18: SetUpLayout(); break;
            default: TurnWeatherTo(Pick(CMSManager.GetAtomsOfType<WeatherConfig>())!.name); break;
        }

        Settle();
        Check();
    }

    /// <summary>Throws if the shop is not in order.</summary>
    public void Check()
    {
        var placements = Slots.Instance.equipedItems;
        var items = CMSManager.GetAtomsOfType<EquipableItem>();

        Demand(
            Slots.Instance.ownedItems.Items.Select(static item => item.name).Order().SequenceEqual(owned.Order()),
            "the player's things have changed");
        Demand(CountBooks().SequenceEqual(books), "books were lost or doubled");
        foreach (var (slot, item) in placements)
        {
            Demand(item.IsOwned, $"{item} stands in {slot}, but is not the player's");
            Demand(Shop.ContainsSlot(slot), $"{item} stands in {slot}, which is not in the shop");
            Demand(item.currentSlots.Contains(slot), $"{item} does not know that it stands in {slot}");
        }
        foreach (var item in items)
        {
            Demand(item.currentSlots.All(slot => slot.GetItem() == item), $"{item} stands where something else does");
            Demand(!item.onlyInOneSlot || item.currentSlots.Count <= 1, $"{item} stands in two slots");
            Demand(item.IsPlaced || item.addedSlots.Count == 0, $"{item} has left a slot behind");
            Demand(
                !item.IsPlaced || GameplayEffect.activeEffects.Contains(item.gameplayEffect),
                $"{item} stands in the shop, but does nothing");
        }
        foreach (var (property, expected) in ExpectedBoosts.Compute())
        {
            float sum = property.Boosts.Sum(static boost => boost.GetBoostPercentage());
            Demand(sum.IsNearly(expected), $"the boosts of {property} are {sum} instead of {expected}");

            float value = property.valueGetter.GetValue(property.GetModifierPercentage());
            Demand(property.GetValue().IsNearly(value), $"{property} is {property.GetValue()} instead of {value}");
        }
    }

    static int[] CountBooks() => Array.ConvertAll(genres, Inventory.Instance.TotalBooks);

    void Demand(bool holds, string fault)
    {
        if (!holds) throw new InvalidOperationException($"{fault} after {LastMove}");
    }

    T? Pick<T>(IEnumerable<T> choices)
    {
        T[] all = [.. choices];
        return all.Length == 0 ? default : all[random.Next(all.Length)];
    }

    void Gain()
    {
        var item = Pick(CMSManager.GetAtomsOfType<EquipableItem>().Where(static item => !item.IsOwned));
        if (item is null) return;

        LastMove = $"gained: {item.name}";
        item.AddToOwned();
        owned.Add(item.name);
    }

    void Lose()
    {
        if (Pick(Slots.Instance.ownedItems.Items) is not { } item) return;

        LastMove = $"lost: {item.name}";
        item.RemoveFromOwned();
        owned.Remove(item.name);
    }

    void Place()
    {
        using var slots = Shop.GetAllSubSlots();
        var items = Slots.Instance.ownedItems.Items.Where(item => slots.Any(item.CanBePlacedAt));
        if (Pick(OftenOnly(items, BringsSlot)) is not { } item) return;

        var slot = Pick(OftenOnly(slots.Where(item.CanBePlacedAt), static slot => !Shop._slots.Contains(slot)))!;
        LastMove = $"placed: {item.name} in {slot.name}";
        item.PlaceAt(slot);
        Demand(slot.GetItem() == item, "the item is not there");

        static bool BringsSlot(EquipableItem item) =>
            item.gameplayEffect.iTriggerEffectPairs.Any(static pair => pair.GetEffects().OfType<AddSlot>().Any());
    }

    /// <summary>Narrows choices now and then to the rare ones that matter most, if there are any.</summary>
    T[] OftenOnly<T>(IEnumerable<T> choices, Func<T, bool> matters)
    {
        T[] all = [.. choices];
        T[] rare = [.. all.Where(matters)];
        return rare.Length > 0 && random.Next(3) == 0 ? rare : all;
    }

    void Remove()
    {
        if (Pick(Slots.Instance.equipedItems) is not { Key: { } slot, Value: { } item }) return;

        LastMove = $"removed: {item.name} from {slot.name}";
        item.RemoveFrom(slot);
        Demand(slot.isFree, "the slot is not free");
    }

    void KeepLayout()
    {
        LastMove = "layout kept: ";
        if (Layouts.Count >= MaxLayouts) Pick(Layouts)!.DeleteThis();
        ShopPresetManager.Instance.CreatePresetForCurrentShop();
    }

    void SetUpLayout()
    {
        if (Pick(Layouts) is not { } layout) return;

        LastMove = "layout set up: ";
        layout.LoadThisToCurrent();

        var expected = layout.loadableItems.Where(static pair => pair.Value.IsOwned);
        foreach (var (slot, item) in expected)
            Demand(slot.GetItem() == item || !Shop.ContainsSlot(slot), $"{item} does not stand in {slot}");
        Demand(Slots.Instance.equipedItems.All(layout.loadableItems.Contains), "something stands where it did not");
    }

    /// <summary>Lets conditions and counts catch up, which they do at the end of a frame.</summary>
    void Settle() => game.Play(3 * game.FrameSeconds);
}
