using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests opening and closing the newspaper in the running game, and that each day has its own.</summary>
public sealed class NewspaperScreenTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);

    static bool IsOpen => UIManager.GetScreen<NewspaperUIManager>() is { Active: true, IsLeaving: false };

    static string Article => GameState.GetString("MainNode");

    public void Dispose() => game.Dispose();

    void StartDay(int day)
    {
        _ = GameState.SetDateTo(new(Date.StartDate.TotalDays + day - 1));
        game.GoTo(SceneLoader.MAP_SCENE).Play(1);
    }

    [Theory]
    [InlineData(SceneLoader.MAP_SCENE)]
    [InlineData(SceneLoader.STOCKING_SCREEN_SCENE)]
    public void It_opens_over_the_map_and_the_shelves_and_leads_back_there(string scene)
    {
        StartDay(4);
        game.GoTo(scene).Play(1);
        var screen = UIManager.currentLocalUIManager;

        foreach (var key in (Key[])[Key.Escape, Key.Backspace])
        {
            game.Click("Paper").Play(1);
            Assert.True(IsOpen);
            Assert.False(screen!.Active);

            game.Press(key).Play(1);
            Assert.False(IsOpen);
            Assert.Same(screen, UIManager.currentLocalUIManager);
            Assert.True(screen.Active);
        }
    }

    [Fact]
    public void The_articles_still_fit_after_the_player_has_tried_the_large_UI()
    {
        StartDay(4);
        GameState.SetString("MainNode", "News_FirstNight");
        var page = World.GetAll<ArticlePage>()[0];
        page.Get<ArticleDisplayManager>()!.UpdateDisplay();

        foreach (bool isLarge in (bool[])[true, false])
        {
            SettingID.UpscaleUI.TrySetValue(isLarge);
            game.Play(0.1f);
            page.LayOut();
            Assert.False(page.IsOverflowing);
        }
    }

    [Fact]
    public void The_same_weather_is_forecast_in_other_words_on_the_next_day()
    {
        var text = new SmallText { Width = 800 };
        var forecast = new WeatherDisplayElement(text, "Weather_*_Forecast", iconSize: 52);
        World.Add(new Canvas { Children = [forecast] });

        var forecasts = Enumerable.Range(1, 6).Select(day =>
        {
            StartDay(day);
            forecast.SetWeather(Weather.Sunny);
            game.Play(0.1f);
            return text.ShownText;
        }).ToList();
        Assert.All(forecasts.Zip(forecasts.Skip(1)), static days => Assert.NotEqual(days.First, days.Second));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_edition_of_a_year_fits_on_its_page_in_the_large_UI(string language)
    {
        SettingID.UpscaleUI.TrySetValue(true);
        SettingID.Language.TrySetValue(language);
        UIManager.GetScreen<NewspaperUIManager>().Open();
        game.Until(() => LocalizationManager.currentLanguage == language).Play(1);

        var page = World.Get<ArticlePage>()!;
        Assert.All(Enumerable.Range(0, Date.DAYS_PER_YEAR), day =>
        {
            _ = GameState.SetDateTo(new(Date.StartDate.TotalDays + day));
            game.Play(game.FrameSeconds);
            Assert.False(page.IsOverflowing, $"{Article}, {GameState.GetString("SecondNode")}");
        });
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void The_name_of_every_feast_has_room_in_the_large_UI(string language)
    {
        SettingID.UpscaleUI.TrySetValue(true);
        var switching = LocalizationManager.Setup(language);
        game.Until(() => switching.IsCompleted);
        var sheet = new NewspaperSheet();
        World.Add(new Canvas { Children = [sheet] });
        var names = CMSManager.GetAtomsOfType<ScheduledEvent>()
            .Select(feast => feast.CreateVisualization(sheet).GetInChildren<Label>()!).ToList();

        foreach (bool isWrenfoldOpen in (bool[])[false, true])
        {
            GameState.SetBool("$wrenfoldOpen", isWrenfoldOpen);
            Label.RefreshAll();
            game.Play(0.1f);
            Assert.All(names, static name =>
            {
                Assert.InRange(name.ShownLayout.Lines.Count, 1, 2);
                Assert.False(name.ShownLayout.BreaksWord, name.ShownText);
            });
        }
    }

    [Fact]
    public void It_unfolds_also_when_it_is_opened_again_at_once()
    {
        StartDay(4);
        var offers = UIManager.GetScreen<NewspaperUIManager>().GetInChildren<NewspaperShopManager>()!;
        for (int i = 0; i < 2; i++)
        {
            UIManager.GetScreen<NewspaperUIManager>().Open();
            game.Play(1);
            Assert.True(offers.IsActiveInWorld);
            UIManager.GetScreen<NewspaperUIManager>().Close();
        }
    }

    [Theory]
    [InlineData(4, 2)]
    [InlineData(8, 6)]
    public void The_space_of_coupons_that_come_later_is_printed_as_free(int day, int coupons)
    {
        StartDay(day);
        var offers = UIManager.GetScreen<NewspaperUIManager>().GetInChildren<NewspaperShopManager>()!;
        var printed = offers.Children.OfType<UIObject>().Where(static child => child.Active).ToList();
        Assert.Equal(coupons, printed.OfType<PurchaseSlot>().Count());
        Assert.Equal(6, printed.DistinctBy(static child => child.Offset).Count());
        Assert.Equal(6, printed.Count);
    }

    [Fact]
    public void The_first_arrow_key_focuses_the_first_offer()
    {
        StartDay(4);
        game.Click("Paper").Play(1).Press(Key.Right);
        Assert.Equal("Box1", NavigatableBase.currentElement!.Object.Name);
    }

    [Fact]
    public void A_discount_rounds_the_price_down_and_leaves_a_sold_offer_alone()
    {
        StartDay(4);
        game.Click("Paper").Play(1);
        var slot = GameHost.Find<PurchaseSlot>("Box1");
        var offer = slot.myPurchasableObjectInstance!;
        offer.currentCost = 25;
        slot.Discount(0.5f);
        Assert.Equal("12", slot.GetAll<Label>().Find(static label => label.Name == "Price")!.ShownText);

        offer.bought = true;
        slot.Discount(0.5f);
        Assert.Equal(12, offer.currentCost);
    }

    [Fact]
    public void Every_day_has_its_own_article_which_stays_all_day()
    {
        StartDay(4);
        Assert.Equal("News_Summer04", Article);

        // Another article would be chosen now, but the newspaper is printed.
        GameState.SetInt("BookSoldTotal", 100);
        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Equal("News_Summer04", Article);

        StartDay(8);
        Assert.Equal("News_Sold100", Article);
        StartDay(11);
        Assert.Equal("News_Summer11", Article);
    }
}
