using Engine;

namespace Game;

/// <summary>The ordinary visitors who are still to come today, in the order of their arrival.</summary>
public sealed class VisitorStack
{
    readonly List<VisitorTemplate> visitors = [];
    float locationBoosts = 1;

    /// <summary>Raised with the day's visitors and their multiplier before the shuffle, for adding more.</summary>
    public static event Action<List<VisitorTemplate>, float>? OnCollectVisitors;

    /// <summary>The number of the day's ordinary visitors, including those who have come.</summary>
    public int VisitorsToday { get; private set; }

    public bool IsEmpty => visitors.Count == 0;

    /// <summary>Draws the day's visitors from all available visitor profiles, and shuffles them.</summary>
    /// <param name="multiplier">The factor on the number of visitors of the profiles that allow one.</param>
    public void InitVisitorList(float multiplier)
    {
        visitors.Clear();
        locationBoosts = multiplier;
        foreach (var profile in CMSManager.GetAtomsOfType<LocationVisitorProfile>())
        {
            if (profile.IsAvailable) AppendVisitors(profile);
        }

        OnCollectVisitors.InvokeSafely(visitors, multiplier, this);
        Cards.Shuffle(visitors);
        Log.Message($"Spawning {visitors.Count} Visitors, boost multiplier was {multiplier}.");
        VisitorsToday = visitors.Count;
    }

    /// <summary>Adds today's share of a profile's visitors to the end of the list.</summary>
    public void AppendVisitors(LocationVisitorProfile profile) =>
        profile.AppendAvailable(locationBoosts, Date.Today, visitors);

    /// <summary>Removes the next visitor from the list and returns their template, or null if none is left.</summary>
    public VisitorTemplate? GetNext()
    {
        if (IsEmpty) return null;

        var next = visitors[0];
        visitors.RemoveAt(0);
        return next;
    }
}
