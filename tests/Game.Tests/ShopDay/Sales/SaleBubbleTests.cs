using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how sale bubbles are handed out, how long they take, and what they show.</summary>
public sealed class SaleBubbleTests : SalePointTest
{
    [Theory]
    [InlineData(0, Open + 3 * Ping + Result + WrapUp)]
    [InlineData(2, Open + 3 * (3 * Ping + Result) + WrapUp)]
    public void A_bubble_takes_its_time_from_opening_to_closing(int purchases, float seconds)
    {
        UseRolls(new float[purchases]);
        List<string> events = [];
        var card = Point.BubbleLayer.Views[0].Card;
        SaleManager.onSaleSuccess += _ => events.Add("sold");
        SaleManager.onSaleFailed += _ => events.Add("not found");
        double start = Clock.Time;

        Browse();
        Game.Until(() =>
        {
            if (card.IsSearching && events.LastOrDefault() != "searches") events.Add("searches");
            return Served.Count > 0;
        });

        string[] sale = ["searches", "sold"];
        var sales = Enumerable.Repeat(sale, purchases).SelectMany(static names => names);
        Assert.Equal([.. sales, "searches", "not found"], events);
        Assert.Equal(seconds, Clock.Time - start, tolerance: 0.3);
    }

    [Fact]
    public void Sold_books_pile_up_and_their_sum_rises_at_the_end()
    {
        UseRolls(0, 0, 0);
        var view = Point.BubbleLayer.Views[0];
        Browse();

        Game.Until(() => view.Card.Pile.Books.Count == 3).Play(0.5f);
        Assert.Equal([0, 18, 36], view.Card.Pile.Books.Select(static book => MathF.Round(book.Offset.Y)));

        Game.Until(() => view.Callout is TakingsTag);
        Assert.Equal("+30", view.Callout!.GetInChildren<Label>()!.ShownText);
        Assert.DoesNotContain(view.Card.Pile.Books, static book => book.Active);
    }

    [Fact]
    public void Visitors_without_a_bubble_are_served_in_the_order_of_their_arrival()
    {
        UseRolls();
        foreach (var bubble in Bubbles[1..])
        {
            bubble.Dispose();
            bubble.isAvailableCondition.condition = false;
        }

        foreach (string name in new[] { "A", "B", "C" }) Browse(name);
        Game.Until(() => Served.Count == 1);
        Assert.Equal(1, SaleManager.BubblesInUseGlobal);

        Bubbles[1].isAvailableCondition.condition = true;
        Browse("D");
        Game.Until(() => Served.Count == 4);

        Assert.Equal(["A", "B", "C", "D"], Served);
        Assert.Equal(0, SaleManager.BubblesInUseGlobal);
    }

    [Fact]
    public void Whoever_waits_is_served_as_soon_as_content_allows_another_bubble()
    {
        UseRolls();
        var isSecondAllowed = new ScriptableToggle { name = "toggle_Second" };
        var config = CMSManager.Get<SalePointConfig>("salePoint_Wagon");
        config.bubbleCount = 1;
        config.conditionalBubbles = [isSecondAllowed];
        var point = Point.Add(new SalePoint(UIManager.GetScreen<LocationUIManager>()));

        foreach (string name in new[] { "A", "B", "C" }) Browse(name);
        Assert.Equal(["A", null], GetVisitors(point));

        isSecondAllowed.SetState(true);
        Assert.Equal(["A", "B"], GetVisitors(point));

        isSecondAllowed.SetState(false);
        Game.Until(() => Served.Count == 3);
        Assert.Equal(["A", "B", "C"], Served);
    }

    [Fact]
    public void A_bubble_that_opens_again_as_it_closes_lets_both_visitors_go_on()
    {
        UseRolls();
        var isAllowed = new ScriptableToggle { name = "toggle_Second" };
        isAllowed.SetState(true);
        var config = CMSManager.Get<SalePointConfig>("salePoint_Wagon");
        config.bubbleCount = 1;
        config.conditionalBubbles = [isAllowed];
        Point.Add(new SalePoint(UIManager.GetScreen<LocationUIManager>()));
        foreach (string name in new[] { "A", "B", "C", "D" }) Browse(name);

        isAllowed.SetState(false);
        CMSManager.Get<ScriptableEvent>("event_OnBubbleClosed").AddListener(() =>
        {
            isAllowed.SetState(false);
            isAllowed.SetState(true);
        });
        Game.Until(() => Served.Count == 4);

        Assert.Equal(["A", "B", "C", "D"], Served.Order());
        Assert.Equal(0, SaleManager.BubblesInUseGlobal);
    }

    [Fact]
    public void A_visitor_who_asks_again_as_the_bubble_closes_gets_a_whole_second_turn()
    {
        UseRolls(0);
        var visitor = CreateVisitor();
        SaleManager.RequestSalesTestForVisitor(
            visitor, () => SaleManager.RequestSalesTestForVisitor(visitor, () => Served.Add("again")));

        Game.Until(() => Served.Count > 0);

        Assert.Equal((6, 0), (CountShelved(Genre.Crime), SaleManager.BubblesInUseGlobal));
        Assert.Empty(Problems);
    }

    [Fact]
    public void A_disabled_sale_point_hands_its_queue_to_the_nearest_other_one()
    {
        UseRolls();
        for (int i = 0; i < 6; i++) Browse($"{i}");
        var far = Point.Add(new SalePoint(UIManager.GetScreen<LocationUIManager>()) { LocalPosition = new(50, 0, 0) });
        var near = Point.Add(new SalePoint(UIManager.GetScreen<LocationUIManager>()) { LocalPosition = new(9, 0, 0) });

        Point.Manager.Enabled = false;

        Assert.Equal(["4", "5", null, null], GetVisitors(near));
        Assert.Equal([null, null, null, null], GetVisitors(far));
        Game.Until(() => Served.Count == 6);
    }

    [Theory]
    [InlineData("the visitor is gone")]
    [InlineData("there is no step")]
    [InlineData("the only step is the last")]
    public void A_bubble_closes_without_a_sale_when(string trouble)
    {
        UseRolls(0);
        if (trouble == "there is no step") UseCreator(null);
        if (trouble == "the only step is the last")
            UseCreator(new GenericSaleTestCreator { saleTest = new SpecialSaleStep { retriesAfter = false } });

        var visitor = Browse();
        Game.Play(Open + Ping / 2);
        if (trouble == "the visitor is gone") visitor.Object.Destroy();
        Game.Play(Ping + WrapUp);

        Assert.Equal((1, 8), (Served.Count, CountShelved(Genre.Crime)));
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData(1024, 768, "en")]
    [InlineData(1280, 720, "de")]
    [InlineData(2560, 720, "en")]
    public void In_a_crowd_nothing_hides_anything_leaves_the_free_area_or_jumps(int width, int height, string language)
    {
        // Neighbours that open together push a bubble by up to 45 a frame. One that jumps moves by half its width, 78.
        const float MaxGlide = 60;

        var windowSize = Screen.Size;
        SimulatedInput.ResizeWindow(new(width, height));
        var loading = LocalizationManager.Setup(language);
        Game.Until(() => loading.IsCompleted).Play(0.1f);
        TestShop.Fill();
        AllowOffers(true);
        Point.Manager.alwaysShowPrompts = true;
        int arrivals = 0;
        for (int i = 0; i < 4; i++) BrowseAgainAndAgain(CreateVisitor());

        Dictionary<UIObject, Vector2> lastPositions = [];
        for (int frame = 0; frame < 60 * 90; frame++)
        {
            // Moving the shop has the effect of a camera that is dragged far to all sides.
            Point.LocalPosition = new(9 * MathF.Sin(frame / 400f), 3 * MathF.Sin(frame / 310f), 0);
            Frame.Step(1 / 60f);

            var shown = Point.BubbleLayer.Views.Where(static view => view.Active)
                .SelectMany(static view => new[] { view.Card, view.Callout }).OfType<UIObject>()
                .Where(static element => element.Alpha > 0).ToDictionary(static element => element, GetBounds);
            foreach (var (element, bounds) in shown)
            {
                var area = Point.BubbleLayer.FreeArea;
                Assert.True(area.Contains(bounds.BottomLeft) && area.Contains(bounds.BottomLeft + bounds.Size));
                Assert.DoesNotContain(shown, other => other.Key != element && other.Value.Overlaps(bounds));
                Assert.True(SaleBubbleLayer.Overlaps(bounds));
                if (lastPositions.TryGetValue(element, out var last) && element is SaleBubbleCard)
                    Assert.InRange(Vector2.Distance(last, element.Offset), 0, MaxGlide);
            }

            lastPositions = shown.Keys.ToDictionary(static element => element, static element => element.Offset);
        }

        SimulatedInput.ResizeWindow(windowSize);
        Assert.InRange(arrivals, 20, 60);
        Assert.Empty(Problems);

        void BrowseAgainAndAgain(Visitor visitor)
        {
            arrivals++;
            SaleManager.RequestSalesTestForVisitor(visitor, () => BrowseAgainAndAgain(visitor));
        }
    }

    [Fact]
    public void Bubbles_keep_out_of_sight_while_the_player_listens_to_somebody()
    {
        var layer = Point.BubbleLayer;
        var isListening = CMSManager.Get<ScriptableToggle>("toggle_IsDialogBoxOpen");
        Assert.Equal((1, true), (layer.Alpha, layer.BlocksPointer));

        isListening.SetState(true);
        Game.Play(0.5f);
        Assert.Equal((0, false), (layer.Alpha, layer.BlocksPointer));

        isListening.SetState(false);
        Game.Play(0.5f);
        Assert.Equal((1, true), (layer.Alpha, layer.BlocksPointer));
    }

    [Fact]
    public void Bubbles_at_rest_allocate_nothing_and_stand_still()
    {
        UseRolls(0);
        for (int i = 0; i < 4; i++) Browse();
        Game.Play(Open + 3 * Ping + 0.8f);
        Clock.Scale = 0;
        var positions = GetPositions();

        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.01f), calls: 50));
        Assert.Equal(positions, GetPositions());

        Vector2[] GetPositions() => [.. Point.BubbleLayer.Views.Select(static view => view.Card.Offset)];
    }

    /// <summary>Returns the name of the visitor in each bubble of a sale point.</summary>
    static IEnumerable<string?> GetVisitors(SalePoint point) =>
        point.Manager.availableBubbles.Select(static bubble => bubble.Context?.Instance.Object.Name);

    /// <summary>Returns what an element covers on the canvas, less a rim for the overshoot of its pop.</summary>
    static Rectangle GetBounds(UIObject element)
    {
        const float Rim = 0.06f;
        var (local, rim) = (element.Rectangle, element.Rectangle.Size * Rim);
        return Rectangle.FromCorners(
            element.LocalToCanvas(local.BottomLeft + rim), element.LocalToCanvas(local.BottomLeft + local.Size - rim));
    }
}
