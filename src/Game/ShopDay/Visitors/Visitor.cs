using Engine;
using Framework;

namespace Game;

/// <summary>
/// One person who walks to the shop, talks or browses there, turns round and walks away again. A visitor announces
/// entering, buying and leaving, both through its own events and through static ones.
/// </summary>
public sealed partial class Visitor : AnimatedCharacter
{
    const int AbortedEmotion = 1;               // the one value that no emotion of a result has

    /// <summary>Whether the visitor may be given a path with steps.</summary>
    public bool canUseSteps = true;

    /// <summary>Whether the visitor has already been given advice.</summary>
    public bool recommended;

    VisitorStateMachine? stateMachine;
    ScriptableToggle? recommendationState;      // while the visitor listens to it

    public Visitor() => rightOfWay = new(pathFollower);

    /// <summary>Raised when any visitor steps into the shop.</summary>
    public static event Action<VisitorTemplate>? OnVisitorEnteredShop;

    /// <summary>Raised when any visitor steps out of the shop, and is still to walk away.</summary>
    public static event Action<VisitorTemplate>? OnVisitorLeftShop;

    /// <summary>Raised with the buyer's archetype and the genre for every book that any visitor buys.</summary>
    public static event Action<BaseArchetype?, Genre>? onVisitorBought;

    /// <summary>Raised when the visitor's looks have been built.</summary>
    public event Action? onVisSpawned;

    /// <summary>Raised when this visitor steps into the shop.</summary>
    public event Action? OnThisVisitorEnteredShop;

    /// <summary>Raised when this visitor steps out of the shop.</summary>
    public event Action? OnThisVisitorLeftShop;

    /// <summary>Raised when this visitor has reached the shelves.</summary>
    public event Action? OnVisitorBeganBrowsing;

    /// <summary>Raised when this visitor has turned away from the shelves.</summary>
    public event Action? OnVisitorStoppedBrowsing;

    /// <summary>Raised when this visitor has found a book without help.</summary>
    public event Action? OnVisitorBought;

    /// <summary>Raised once when this visitor is removed, at the end of the way out or earlier.</summary>
    public event Action<Visitor>? OnVisitorDestroyed;

    public VisitorTemplate Template { get; set; } = null!;

    /// <summary>The dialogue for which a story character comes, or null for who only looks at books.</summary>
    public DialogSnippet? dialogSnippet { get; private set; }

    public PathFollower pathFollower { get; } = new();

    /// <summary>The movement module that keeps this visitor from walking into the others.</summary>
    public RightOfWayModule rightOfWay { get; }

    /// <summary>The share of the day's visitors that entered the shop before this one, from 0 to 1.</summary>
    public float NormalizedVisitorIndex { get; set; }

    /// <summary>Whether the visitor has come up the steps and not left yet.</summary>
    public bool IsInShop => recommendationState is not null;

    /// <summary>Whether the visitor is done with the shop and on the way out of sight.</summary>
    public bool HasLeftShop { get; private set; }

    public override string? NameInScene => null;

    static bool IsDayRunning => Location.IsOnLocation && !GameResetter.isReloading;

    /// <summary>Returns the visitor in the scene who is a character, or null.</summary>
    public static Visitor? Find(Character character) =>
        World.GetAll<Visitor>().Find(visitor => visitor.Template.Char == character);

    /// <summary>Announces that a visitor of an archetype bought a book of a genre.</summary>
    public static void RaiseVisitorBought(BaseArchetype? archetype, Genre genre) =>
        onVisitorBought.InvokeSafely(archetype, genre, nameof(Visitor));

    /// <summary>Tells this visitor's own components, such as a bag, of a purchase.</summary>
    public void RaiseBought() => OnVisitorBought.InvokeSafely(this);

    /// <summary>Announces that the visitor's looks have been built.</summary>
    public void VisSpawned() => onVisSpawned.InvokeSafely(this);

    /// <summary>
    /// Makes the visitor one of a kind and sends them on their way to the shop. Where no path leads there, as outside
    /// a shop day, the visitor stands still.
    /// </summary>
    public void Init(VisitorTemplate template)
    {
        Template = template;
        Object.Name = $"Visitor: {template.name}";
        if (template is SpecialVisitorTemplate character)
            dialogSnippet = Location.Current?.VisitorSpawnerInstance?.GetDialogSnippet(character);
        if (template.GetInPath(dialogSnippet, canUseSteps) is not { } inPath) return;

        pathFollower.SetPath(inPath);
        stateMachine = new(this);
        stateMachine.Start();
    }

    /// <summary>Shows or hides the visitor by activating or deactivating all child objects.</summary>
    public void HandleDisplay(bool show)
    {
        foreach (var child in Object.Children) child.Active = show;
    }

    /// <summary>Plays the visitor's reaction to advice.</summary>
    public void SetRecommendationOutcome(RecommendationResult result)
    {
        int emotion = result is FailedAborted ? AbortedEmotion : (int)result.emotion;
        animator?.Set(Person.ANIMATOR_RECOMMENDATION_EMOTION, emotion);
        animator?.SetTrigger(Person.ANIMATOR_ON_RECOMMENDED);
    }

    protected override void OnUpdate()
    {
        // While time stands still, the advice screen may have moved the visitor to its own set.
        if (Clock.Delta > 0 && IsDayRunning) stateMachine?.Update();
    }

    protected override void OnDestroyed()
    {
        StopWatchingRecommendations();
        ReleasePlaceAtShelves();
        OnVisitorDestroyed.InvokeSafely(this, this);

        if (stateMachine is null || Template.Char is not { } character) return;
        character.ResetOccured(Character.OC_While_Walking_As_Visitor);
        character.SetOccured(Character.OC_Despawned_As_Visitor);
    }

    void VisitorEnteredShop()
    {
        OnThisVisitorEnteredShop.InvokeSafely(this);
        ScriptableEvent.TryInvoke("event_VisitorEntered");
        OnVisitorEnteredShop.InvokeSafely(Template, this);
        recommendationState = RecommendationManager.GetRecommendationStateToggle();
        recommendationState.OnStateChanged += OnRecommendationStateChanged;

        // Somebody may also come on a day for which nobody was planned.
        int expected = Location.VisitorsToday;
        NormalizedVisitorIndex = expected > 0 ? (float)Location.VisitorsInShopToday / expected : 0;
        Location.VisitorsInShopToday++;
    }

    void VisitorLeftShop()
    {
        HasLeftShop = true;
        OnThisVisitorLeftShop.InvokeSafely(this);
        ScriptableEvent.TryInvoke("event_VisitorLeft");
        OnVisitorLeftShop.InvokeSafely(Template, this);
        StopWatchingRecommendations();
    }

    void StopWatchingRecommendations()
    {
        recommendationState?.OnStateChanged -= OnRecommendationStateChanged;
        recommendationState = null;
    }

    void OnRecommendationStateChanged(bool isOn)
    {
        bool isAsking = RecommendationManager.Instance?.source == this;
        if (!isOn || !isAsking) HandleDisplay(!isOn);
        else animator?.SetTrigger(Person.ANIMATOR_ON_RECOMMENDATION_STARTED);
    }
}
