using Engine;
using Framework;

namespace Game;

/// <summary>An asset that limits how many visitors ask for advice in a day, and spreads them over the day.</summary>
public sealed class RecommendationRequestManager : Asset, ISetupableAtom
{
    public required BoostableProperty recommendationsPerDay;

    /// <summary>The condition under which visitors ask for advice at all.</summary>
    public Conditional mayShowRecommendation = new();

    int _index;

    public static RecommendationRequestManager Instance { get; private set; } = null!;

    /// <summary>The number of offers made since the day at the place began.</summary>
    public int OffersToday => _index;

    public void Setup()
    {
        Instance = this;
        Location.OnLocationStarted += () => _index = 0;
    }

    /// <summary>Returns whether a visitor may be the next to ask for advice today.</summary>
    /// <param name="lookAhead">The share of the day's visitors by which this one may ask earlier.</param>
    /// <param name="normalizedVisitorIndex">The share of the day's visitors who entered before this one.</param>
    public bool MayRecommend(float lookAhead, float normalizedVisitorIndex) =>
        mayShowRecommendation.Evaluate()
        && _index < recommendationsPerDay.GetValueInt()
        && GetNextTiming() <= lookAhead + normalizedVisitorIndex;

    /// <summary>Counts an offer against today's limit, whether or not the player takes it up.</summary>
    public void OnShowRecommendationOffer() => _index++;

    /// <summary>Returns the share of the day's visitors who must have entered the shop before the next offer.</summary>
    public float GetNextTiming() => 1f / recommendationsPerDay.GetValueInt() * _index;
}
