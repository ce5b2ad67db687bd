using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the journal's page about what raises and lowers the shop's sales.</summary>
public sealed class ShopPageTests : IDisposable
{
    static readonly string[] items = ["item_Globe", "item_Fern", "item_Teapot"];

    readonly GameHost game = new();
    readonly JournalPage page;
    readonly BoostableProperty visitors, moneyPerBook;

    public ShopPageTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        page = UIManager.GetScreen<JournalUIManager>().pages.First(static page => page.Name == "page_Shop");
        visitors = CMSManager.Get<BoostableProperty>("property_Visitors");
        moneyPerBook = CMSManager.Get<BoostableProperty>("property_MoneyPerBook");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Only_what_is_raised_or_lowered_is_listed_by_its_rank()
    {
        string[] before = GetRows();
        Boost(moneyPerBook, "item_Globe", 0);
        Assert.Equal(before, GetRows());

        Boost(moneyPerBook, "item_Globe", 2);
        Boost(visitors, "item_Globe", -5);
        string[] rows = GetRows();
        Assert.Equal([.. before.Append(visitors.name).Append(moneyPerBook.name).Order()], rows.Order());
        Assert.True(rows.IndexOf(visitors.name) < rows.IndexOf(moneyPerBook.name));

        string[] GetRows()
        {
            page.ApplyContent();
            return
            [
                .. page.GetAll<BoostedAttributeDisplay>().Where(static row => row.Active)
                    .OrderBy(static row => row.SiblingIndex).Select(static row => row.Name),
            ];
        }
    }

    [Fact]
    public void What_helps_the_player_is_green_and_a_lower_fee_helps()
    {
        var fee = CMSManager.Get<BoostableProperty>("property_TravelCost");
        Boost(visitors, "item_Globe", -5);
        Boost(fee, "item_Globe", -5);
        page.ApplyContent();
        Assert.Equal([UIColours.Warning, UIColours.GoodNews], new[] { visitors, fee }.Select(GetColour));

        Colour GetColour(BoostableProperty property) => page.GetAll<BoostedAttributeDisplay>()
            .First(row => row.Name == property.name).GetAll<NumberText>().Single().Colour;
    }

    [Fact]
    public void All_that_changes_a_property_has_room_on_its_card()
    {
        for (int i = 1; i <= 12; i++) Boost(visitors, "item_LibrariansLunch", i);
        Open();
        game.Hover("property_Visitors").Play(0.1f);
        var card = page.GetInChildren<BoostedAttributeNote>()!;
        var names = card.GetAll<SmallText>(activeOnly: true);
        Assert.DoesNotContain(names, static name => name.IsOverflowing);
        Assert.True(names.Min(GetBottom) > GetBottom(card));

        static float GetBottom(UIObject element) => element.GetViewportBounds().BottomLeft.Y;
    }

    [Fact]
    public void What_days_and_seasons_do_to_the_listed_properties_has_a_name() =>
        Assert.DoesNotContain(CMSManager.GetAtomsOfType<ContentGameplayEffect>(), static day =>
            day.gameplayEffect.localizableName.IsKeyNullOrEmpty && day.gameplayEffect.iTriggerEffectPairs
                .SelectMany(static pair => pair.GetEffects())
                .OfType<BoostProperty>()
                .Any(static boost => boost.property.showInStatsPage));

    [Fact]
    public void A_row_with_the_focus_marks_the_items_that_change_its_property()
    {
        TestShop.Furnish();
        Boost(visitors, "item_Globe", 10);
        Boost(visitors, "item_Fern", -5);
        Open();
        string[] marks = ["kit/mount-up", "kit/mount-down", ""];
        game.Hover("property_Visitors").Play(0.5f);
        Assert.Equal(marks, GetMarks());

        game.Hover("close").Play(0.1f);
        Assert.Equal(["", "", ""], GetMarks());

        UIManager.GetScreen<JournalUIManager>().Close();
        game.Play(0.5f);
        Open();
        Assert.Equal(marks, GetMarks());
    }

    [Fact]
    public void Without_items_in_the_wagon_their_part_of_the_page_is_absent()
    {
        foreach (var bookcase in Slots.Instance.ownedItems.Items) bookcase.RemoveFromAllSlots();
        Open();
        Assert.False(page.GetInChildren<ItemStatsDisplay>()!.IsActiveInWorld);
    }

    static void Boost(BoostableProperty property, string item, float percentage) =>
        property.AddBoost(new(percentage, CMSManager.Get<EquipableItem>(item).gameplayEffect, property));

    /// <summary>Returns on what each of the items lies, which shows whether it raises or lowers the property.</summary>
    string[] GetMarks() =>
    [
        .. items.Select(name => page.GetAll<ItemCalendarDisplay>().First(display => display.Name == name))
            .Select(static display => display.Children.OfType<Image>()
                .Where(static image => image.Active).Select(static image => image.Picture!.Name)
                .FirstOrDefault(static picture => picture.Contains("mount"), "")),
    ];

    void Open()
    {
        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(page);
        UIManager.GetScreen<JournalUIManager>().Open();
        game.Play(0.5f).Hover("close").Play(0.1f);
    }
}
