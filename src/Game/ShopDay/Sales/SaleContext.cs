using Engine;
using Framework;

namespace Game;

/// <summary>
/// The state of one visitor's sale sequence, from the opening of its bubble to the closing. Contexts are pooled: a
/// listener must not keep one.
/// </summary>
public sealed class SaleContext
{
    const int InitialPoolCapacity = 10, MaxPoolSize = 1000;

    static readonly Stack<SaleContext> objectPool = new(InitialPoolCapacity);

    /// <summary>The name hashes of the named sale tests that have become current in this sale sequence.</summary>
    public readonly List<int> occuredStates = new(8);

    /// <summary>The number of pings that the current book sale test has had.</summary>
    public int evaluationPing;

    /// <summary>The number from 0 to 1 that the sale chance must exceed in the current book sale test.</summary>
    public float currentRoll;

    bool isReleased;

    SaleContext() { }

    /// <summary>The current step of the sale sequence, or null when it is over. Setting it does not start it.</summary>
    public IState<SaleContext>? State
    {
        get;
        set
        {
            if (value is SaleTest { name: not "" } test) occuredStates.Add(test.name.ToHash());
            field = value;
        }
    }

    /// <summary>The provider of the sale sequence's current or last sale test.</summary>
    public SaleTestProvider? Provider { get; set; }

    /// <summary>The number of books of the genre on the shelves when the last sale test was chosen.</summary>
    public int StockAtStart { get; set; }

    /// <summary>The number of books of the sale sequence's genre on the shelves now.</summary>
    public int Stock => Genre == Genre.None ? 0 : Inventory.Instance.shelfManager.GetTotalGenreAmount(Genre);

    /// <summary>The last book sale test of the sequence that came to a result.</summary>
    public IState<SaleContext>? LastTest { get; set; }

    public SaleBubble Bubble { get; set; } = null!;
    public VisitorTemplate Template { get; set; } = null!;
    public Visitor Instance { get; set; } = null!;

    /// <summary>The number of books that the visitor has bought in this sale sequence.</summary>
    public int Count { get; set; }

    /// <summary>The genre of the sale sequence's current or last test.</summary>
    public Genre Genre { get; set; } = Genre.None;

    /// <summary>The taste from which the visitor's request is made, once advice has been offered.</summary>
    public BookTasteProfileInstance? TasteProfile { get; set; }

    /// <summary>The look of the sale sequence's bubble.</summary>
    public SaleBubbleVisualization Vis => Bubble.saleBubbleVisualization;

    /// <summary>Takes an empty sale context from the pool, or creates one.</summary>
    public static SaleContext Get()
    {
        var context = objectPool.TryPop(out var pooled) ? pooled : new();
        context.isReleased = false;
        return context;
    }

    /// <summary>Empties the sale context and returns it to the pool. Throws if it is there already.</summary>
    public void Release()
    {
        if (isReleased) throw new InvalidOperationException("the sale context has already been released");

        Reset();
        isReleased = true;
        if (objectPool.Count < MaxPoolSize) objectPool.Push(this);
    }

    /// <summary>Chooses the next test of the sale sequence, or returns null if no provider has one.</summary>
    public SaleTest? GetSalesTest()
    {
        var provider = CMSManager.GetAtomsOfType<SaleTestProvider>()
            .Where(provider => provider.IsAvailableFor(this))
            .MaxBy(static provider => provider.priority);
        if (provider is not null) return provider.GetSaleTest(this);

        Log.Message($"[Sale] {Instance.Object.Name} did not buy: no sale test is available");
        return null;
    }

    /// <summary>Makes a step the current one of the sale sequence and starts it. Null ends the sequence.</summary>
    public void Enter(IState<SaleContext>? next)
    {
        State = next;
        next?.StartState(this);
    }

    /// <summary>Goes on to the visitor's next sale test if retries are allowed, and else aborts the sequence.</summary>
    public void RetryOrAbort(bool retries)
    {
        if (!retries) Vis.SetAborted();
        Enter(retries ? GetSalesTest() : null);
    }

    void Reset()
    {
        State = null;
        Provider = null;
        StockAtStart = 0;
        LastTest = null;
        Bubble = null!;
        Template = null!;
        Instance = null!;
        Count = 0;
        evaluationPing = 0;
        currentRoll = 0;
        TasteProfile = null;
        occuredStates.Clear();
        Genre = Genre.None;
    }
}
