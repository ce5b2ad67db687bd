using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class CounterTests : ShopTest
{
    [Fact]
    public void The_money_plate_shows_the_gain_of_the_day_and_starts_afresh_on_the_next()
    {
        Stock.money.Set(120);
        var plate = World.Add(new MoneyPlate(showsGain: true));
        Assert.Equal(["120"], GetTexts(plate));

        Stock.money.Add(30);
        Assert.Equal(["150", "+30"], GetTexts(plate));

        Stock.money.Add(-30);
        Assert.Contains(plate.GetAll<Label>(activeOnly: true), static label => label.ShownText == "+30");   // fades out
        Assert.Equal(["120"], GetTexts(plate));

        plate.Active = false;
        Stock.money.Add(-10);
        plate.Active = true;
        Assert.Equal(["110", "-10"], GetTexts(plate));

        plate.Active = false;
        Date.Today.Add(1);
        plate.Active = true;
        Assert.Equal(["110"], GetTexts(plate));
    }

    [Fact]
    public void A_plate_is_back_at_its_size_after_sales_in_quick_succession()
    {
        var plate = World.Add(new MoneyPlate(showsGain: true));
        for (int i = 0; i < 10; i++)
        {
            Stock.money.Add(10);
            Play(0.03f);
        }
        Assert.Contains(World.GetAll<UIObject>(), static part => part.LocalScale != Vector3.One);

        Assert.Equal(["100", "+100"], GetTexts(plate));
        Assert.All(World.GetAll<UIObject>(), static part => Assert.Equal(1, part.LocalScale.X, 0.001f));
    }

    [Fact]
    public void A_genre_plate_warns_when_its_last_book_is_sold()
    {
        Shelves.AddShelf(low).ChangeBook(0, Genre.Kids);
        var plate = World.Add(new GenrePlate(Genre.Kids));
        var count = World.GetAll<Label>().Single();
        Assert.Equal(["1"], GetTexts(plate));
        Assert.Equal(UIColours.Ink.ToHexString(), count.Colour.ToHexString());

        Stock.SellBook(Genre.Kids, 1, out _);
        Assert.Equal(["0"], GetTexts(plate));
        Assert.Equal(UIColours.Warning.ToHexString(), count.Colour.ToHexString());
    }

    [Fact]
    public void A_total_follows_both_storage_and_shelves()
    {
        Shelves.AddShelf(low);
        TestShop.Store((Genre.Fact, 4));
        var total = new AintListener(ListenType.GenreTotal, Genre.Fact);
        World.Add(new SceneObject { Components = [total] });
        int shown = 0;
        total.AddValueChangedListener(value => shown = value);

        Shelves.AddBookToShelf(low, 0, Genre.Fact);
        Assert.Equal(4, shown);

        Stock.SellBook(Genre.Fact, 1, out _);
        Assert.Equal(3, shown);
    }

    [Fact]
    public void The_item_bar_is_locked_by_a_toggle_at_the_next_update_event()
    {
        string states = "";
        var bar = WrittenComponents.Attach<ActiveItemBarManager>(
            World.Add(new SceneObject { Active = false }),
            """ "notToggles": ["toggle"], "updateEvents": ["event"] """,
            """{ "kind": "ScriptableToggle", "name": "toggle" }, { "kind": "ScriptableEvent", "name": "event" },""");
        (bar.onInteractable, bar.onNotInteractable) = (() => states += "+", () => states += "-");
        var (advising, update) = (bar.notToggles[0], bar.updateEvents[0]);
        bar.Object.Active = true;

        advising.SetState(true);
        update.Invoke();
        bar.Enabled = false;
        update.Invoke();

        Assert.Equal("+-", states);
    }

    /// <summary>Lets the animations end, and returns the texts that a plate then shows.</summary>
    static string[] GetTexts(UIObject plate)
    {
        Play(0.6f);
        var labels = World.GetAll<Label>(activeOnly: true).Where(label => label.GetInParents<Image>() == plate);
        return [.. labels.Select(static label => label.Text.Resolve(0))];
    }
}
