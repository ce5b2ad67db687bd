using Engine;

namespace Game;

/// <summary>One person who walks to the shop, browses, turns round and walks away again.</summary>
public sealed class Visitor : AnimatedCharacter
{
    public const string ANIMATOR_SEARCHING = "Searching";
    public const string ANIMATOR_ON_RECOMMENDATION_STARTED = "OnRecommendationStarted";
    public const string ANIMATOR_ON_RECOMMENDED = "OnRecommended";
    public const string ANIMATOR_RECOMMENDATION_EMOTION = "RecommendationEmotion";

    /// <summary>Whether the visitor may be given a path with steps.</summary>
    public bool canUseSteps = true;

    /// <summary>Whether the visitor has already been given a recommendation.</summary>
    public bool recommended;

    public static event Action<VisitorTemplate>? OnVisitorEnteredShop, OnVisitorLeftShop;
    public static event Action<BaseArchetype?, Genre>? onVisitorBought;

    public event Action? onVisSpawned, OnThisVisitorEnteredShop, OnThisVisitorLeftShop;
    public event Action? OnVisitorBeganBrowsing, OnVisitorStoppedBrowsing, OnVisitorBought;
    public event Action<Visitor>? OnVisitorDestroyed;

    public VisitorTemplate Template { get; private set; } = null!;
    public PathFollower pathFollower { get; init; } = new();

    /// <summary>The share of the day's visitors that entered the shop before this one, from 0 to 1.</summary>
    public float NormalizedVisitorIndex { get; set; }

    /// <summary>Announces that any visitor of an archetype bought a book of a genre.</summary>
    public static void RaiseVisitorBought(BaseArchetype? archetype, Genre genre) =>
        onVisitorBought?.Invoke(archetype, genre);

    /// <summary>Tells this visitor's own components, such as a bag, of a purchase.</summary>
    public void RaiseBought() => OnVisitorBought.InvokeSafely(this);

    public void VisSpawned() => onVisSpawned.InvokeSafely(this);

    public void Init(VisitorTemplate template)
    {
        Template = template;
        _ = (OnVisitorEnteredShop, OnVisitorLeftShop, OnThisVisitorEnteredShop, OnThisVisitorLeftShop);
        _ = (OnVisitorBeganBrowsing, OnVisitorStoppedBrowsing, OnVisitorDestroyed);
    }

    public void HandleDisplay(bool show) => throw new NotImplementedException();
    public void SetRecommendationOutcome(RecommendationResult result) => throw new NotImplementedException();
}
