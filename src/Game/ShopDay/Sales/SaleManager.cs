using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A place in the shop at which browsing visitors are served, each in one of its sale bubbles. Visitors who find no
/// free bubble wait in a first-in first-out queue.
/// </summary>
public sealed class SaleManager : Component
{
    const float MaxBarkRoll = 5;

    static readonly List<SaleManager> instances = [];

    /// <summary>The bubbles of the sale point, in the order in which they are handed out.</summary>
    public SaleBubble[] availableBubbles = [];

    /// <summary>The object from which distances to visitors are measured, or null for the sale point's own.</summary>
    public SceneObject? origin;

    /// <summary>Whether visitors at this sale point call out every bark, however busy the shop is.</summary>
    public bool alwaysShowPrompts;

    readonly Queue<(Visitor Visitor, Action? Callback)> waitingList = [];
    int bubblesInUse;

    /// <summary>Raised for each successful sale test or piece of advice, before the sequence counts the sale.</summary>
    public static event Action<SaleContext>? onSaleSuccess;

    /// <summary>Raised for each failed sale test.</summary>
    public static event Action<SaleContext>? onSaleFailed;

    /// <summary>The number of open sale bubbles at all enabled sale points.</summary>
    public static int BubblesInUseGlobal => instances.Sum(static manager => manager.bubblesInUse);

    /// <summary>
    /// Asks the nearest sale point to serve a visitor. The callback runs when the visitor's bubble has closed, also if
    /// the visitor was destroyed meanwhile. Without a sale point it never runs.
    /// </summary>
    public static void RequestSalesTestForVisitor(Visitor visitor, Action? callback)
    {
        if (TryGetSaleManager(visitor, out var manager)) manager.RequestSalesTest(visitor, callback);
        else Log.Warning($"Could not find a viable Sale Test for Visitor: {visitor.Object.Name}");
    }

    /// <summary>Finds the enabled sale point nearest to a visitor. A tie goes to the one enabled last.</summary>
    public static bool TryGetSaleManager(Visitor visitor, [NotNullWhen(true)] out SaleManager? manager)
    {
        manager = null;
        float bestDistance = float.MaxValue;
        foreach (var candidate in instances)
        {
            float distance = Vector3.Distance(candidate.GetPosition(), visitor.Object.Position);
            if (distance > bestDistance) continue;

            manager = candidate;
            bestDistance = distance;
        }

        return manager is not null;
    }

    public Vector3 GetPosition() => (origin ?? Object).Position;

    /// <summary>Serves a visitor in a free bubble of this sale point, or puts the visitor in the queue.</summary>
    public void RequestSalesTest(Visitor visitor, Action? callback)
    {
        if (GetAvailableBubbleController() is { } bubble) StartSaleTest(bubble, visitor, callback);
        else waitingList.Enqueue((visitor, callback));
    }

    /// <summary>Returns the first free bubble, or null if there is none or if visitors are waiting for one.</summary>
    public SaleBubble? GetAvailableBubbleController() =>
        waitingList.Count > 0 ? null : Array.Find(availableBubbles, static bubble => bubble.IsAvailable);

    /// <summary>Opens a bubble of this sale point for a visitor.</summary>
    public void StartSaleTest(SaleBubble bubble, Visitor visitor, Action? callback)
    {
        bubble.myManager = this;
        bubble.Init(visitor, callback);
        bubblesInUse++;
    }

    /// <summary>Takes back a bubble that has closed, and opens it for the visitor who has waited longest.</summary>
    public void ReturnBubble(SaleBubble bubble)
    {
        bubblesInUse--;
        ServeNext(bubble);
    }

    /// <summary>Rolls whether a visitor calls something out. The more bubbles are open, the rarer that is.</summary>
    /// <param name="chanceModifier">1 for an ordinary bark; more for one that should be heard more often.</param>
    public bool ShouldShowBark(float chanceModifier) =>
        alwaysShowPrompts || Rng.Float(0, MaxBarkRoll) * Rng.Float(0, chanceModifier) > BubblesInUseGlobal;

    internal static void RaiseSaleSuccess(SaleContext context) =>
        onSaleSuccess.InvokeSafely(context, nameof(SaleManager));

    internal static void RaiseSaleFailed(SaleContext context) =>
        onSaleFailed.InvokeSafely(context, nameof(SaleManager));

    protected override void OnEnabled()
    {
        instances.Add(this);

        // Bubbles go on playing while their sale point is disabled.
        bubblesInUse = availableBubbles.Count(static bubble => bubble.IsOpen);
        foreach (var bubble in availableBubbles) bubble.Setup(onAvailable: () => ServeNext(bubble));
    }

    protected override void OnDisabled()
    {
        instances.Remove(this);
        while (waitingList.TryDequeue(out var waiting))
        {
            if (waiting.Visitor.Exists()) RequestSalesTestForVisitor(waiting.Visitor, waiting.Callback);
        }

        foreach (var bubble in availableBubbles) bubble.Dispose();
    }

    /// <summary>
    /// Opens a bubble for the visitor who has waited longest, if anybody waits. The callback of a bubble that has just
    /// closed may already have taken it for a new sequence.
    /// </summary>
    void ServeNext(SaleBubble bubble)
    {
        if (!bubble.IsOpen && waitingList.TryDequeue(out var next)) StartSaleTest(bubble, next.Visitor, next.Callback);
    }
}
