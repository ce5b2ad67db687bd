using Engine;
using Framework;

namespace Game;

/// <summary>The ordinary visitors who are still to come today, in the order of their arrival.</summary>
public sealed class VisitorStack
{
    readonly List<VisitorTemplate> visitors = [];

    /// <summary>Raised before the day's visitors are drawn, with what to draw from and their multiplier.</summary>
    public static event Action<List<VisitorShare>, float>? OnCollectVisitors;

    /// <summary>The number of the day's ordinary visitors, including those who have come.</summary>
    public int VisitorsToday { get; private set; }

    public bool IsEmpty => visitors.Count == 0;

    /// <summary>Draws the day's visitors from the available visitor profiles and from those that effects add.</summary>
    /// <param name="multiplier">The factor on the number of visitors of the profiles that allow one.</param>
    public void InitVisitorList(float multiplier)
    {
        List<VisitorShare> shares =
        [
            .. from profile in CMSManager.GetAtomsOfType<LocationVisitorProfile>()
               where profile.locationTemplates.Contains(Location.Template) && profile.IsAvailable
               select profile.GetShare(multiplier, Date.Today),
        ];
        OnCollectVisitors.InvokeSafely(shares, multiplier, this);

        // After a restart, effects add theirs in another order. That must not change who is drawn.
        visitors.Clear();
        foreach (var share in shares.OrderBy(static share => share.Source, StringComparer.Ordinal))
            share.AppendAvailable(visitors);

        Cards.Shuffle(visitors);
        Log.Message($"Spawning {visitors.Count} Visitors, boost multiplier was {multiplier}.");
        VisitorsToday = visitors.Count;
    }

    /// <summary>Removes the next visitor from the list and returns their template, or null if none is left.</summary>
    public VisitorTemplate? GetNext()
    {
        if (IsEmpty) return null;

        var next = visitors[0];
        visitors.RemoveAt(0);
        return next;
    }
}
