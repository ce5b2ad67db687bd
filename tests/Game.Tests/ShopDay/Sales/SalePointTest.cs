using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Base class of tests that serve visitors at the market's sale point. The doors stay shut, so the only visitors are
/// those of the test, who stand at the shelves without having walked there.
/// </summary>
public abstract class SalePointTest : IDisposable
{
    protected const float Open = 0.8f, Ping = 0.8f, Result = 1, WrapUp = 2.5f;

    readonly SaleTestProvider provider;
    int visitorCount;

    protected SalePointTest()
    {
        Game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo("MarketSquare");
        Game.UntilPhase(LocationStateType.OpeningPhase);
        Rng.Source = new(1);
        Point = GameHost.Find<SalePoint>(nameof(SalePoint));
        Log.OnLine += CollectProblem;

        provider = CMSManager.Get<SaleTestProvider>("saleTest_Default");
        provider.priority = int.MaxValue;
        AllowOffers(false);
        TestShop.Stock((Genre.Crime, 8), (Genre.Travel, 4));

        // The weather and the season would change the chances.
        foreach (var effect in CMSManager.GetAtomsOfType<ContentGameplayEffect>()) effect.gameplayEffect.Dispose();
    }

    protected GameHost Game { get; }
    protected SalePoint Point { get; }

    /// <summary>The names of the visitors whose bubbles have closed, in order.</summary>
    protected List<string> Served { get; } = [];

    /// <summary>The warnings and errors that have been logged.</summary>
    protected List<string> Problems { get; } = [];

    protected SaleBubble[] Bubbles => Point.Manager.availableBubbles;

    protected static int Money => Inventory.Instance.money;

    public void Dispose()
    {
        Log.OnLine -= CollectProblem;
        Game.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static int CountShelved(Genre genre) => Inventory.Instance.shelfManager.GetTotalGenreAmount(genre);

    protected static void AllowOffers(bool isAllowed) =>
        RecommendationRequestManager.Instance.mayShowRecommendation = (Condition)isAllowed;

    /// <summary>Lets every visitor search for Crime with these rolls in turn, and then in vain.</summary>
    protected BookSaleTestBase UseRolls(params float[] rolls)
    {
        var test = new BookSaleTestBase();
        UseCreator(new ScriptedCreator(test, rolls));
        return test;
    }

    protected void UseCreator(SaleTestCreator? creator) => provider.saleTest = creator;

    /// <summary>Puts a sailor, who prefers Travel and then Crime, at the next place at the shelves.</summary>
    protected Visitor CreateVisitor(string name = "Visitor")
    {
        var template = new VisitorTemplate
        {
            name = "visitor_Test",
            preference01 = Genre.Travel,
            preference02 = Genre.Crime,
            visitorArchetype = CMSManager.Get<BaseArchetype>("archetype_Sailor"),
            barks = CMSManager.Get<BarkConfig>("barks_ShoreLeave"),
        };
        var visitor = new Visitor
        {
            Template = template, NormalizedVisitorIndex = 1, animator = new(ModelLibrary.Clips),
        };
        var position = new Vector3(-1.2f + 0.8f * (visitorCount++ % 4), 0.6f, -0.2f);
        Point.Add(new SceneObject(name) { LocalPosition = position, Components = [visitor] });
        return visitor;
    }

    /// <summary>Creates a visitor who asks to be served at once.</summary>
    protected Visitor Browse(string name = "Visitor")
    {
        var visitor = CreateVisitor(name);
        SaleManager.RequestSalesTestForVisitor(visitor, () => Served.Add(name));
        return visitor;
    }

    void CollectProblem(LogLevel level, string line)
    {
        if (level is LogLevel.Warning or LogLevel.Error or LogLevel.Exception) Problems.Add(line);
    }

    sealed class ScriptedCreator(BookSaleTestBase test, float[] rolls) : SaleTestCreator
    {
        public override SaleTest GetSaleTest(SaleContext context)
        {
            context.Genre = Genre.Crime;
            context.currentRoll = context.Count < rolls.Length ? rolls[context.Count] : 1;
            return test;
        }
    }
}
