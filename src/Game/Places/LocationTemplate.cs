using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that defines a place at which the shop can open: its scene, its entry fee, when it can be chosen, and how
/// its visitors are spread over a day.
/// </summary>
public sealed class LocationTemplate
    : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery, ISetupableAtom, ITooltip, INewable<LocationTemplate>,
        IComposesTextKeys
{
    public const string OC_UNLOCKED = "Unlocked", OC_VISITED = "Visited", OC_LOCKED = "Locked";

    /// <summary>The number of steps into which the visitors' timetable divides a day.</summary>
    const int _PRECISION = 200;

    /// <summary>
    /// The address of the place's scene, such as "Harbour". It also names its model and sounds. Of several places with
    /// one scene, the best counts: see <see cref="GetBest"/>.
    /// </summary>
    [FormerName("sceneToLoad")] public required string scene;

    /// <summary>The entry fee before travel cost and discount. Below 0 it takes something off the travel cost.</summary>
    public int priceOfAttendance = 10;

    /// <summary>The property whose value is added to the entry fee.</summary>
    public BoostableProperty? travelCost;

    /// <summary>The property whose value is the fraction taken off the entry fee.</summary>
    public BoostableProperty? travelCostDiscount;

    /// <summary>The relative density of visitors, from time 0 to the last key. Without it they come evenly.</summary>
    public Curve? visitorsOverTime;

    /// <summary>The length of the visitors' timetable in seconds. With 0, all come at once.</summary>
    [Range(0, double.MaxValue)] public float totalDuration = 120;

    [RequiredInContent] public LocalizedString title = new();

    /// <summary>The name on the map's button, or null for the title.</summary>
    public LocalizedString? mapDisplayName;

    /// <summary>The body of the place's tooltip, in which "$Price" and "$BasePrice" stand for the fee.</summary>
    public LocalizedText description = "";

    [RequiredInContent] public Picture? _sprite;

    /// <summary>The place's page in the journal, or null for the page with the place's own name.</summary>
    public JournalPageTemplate? journalPage;

    /// <summary>Icons that replace the place's own. The first whose condition holds is shown.</summary>
    public SpriteOverride[] spriteOverrides = [];

    public Conditional hiddenConditional = (Condition)false;
    public Conditional lockedConditional = (Condition)false;

    /// <summary>The condition under which the place may be the backdrop of the main menu.</summary>
    public Conditional mainMenuConditional = new();

    public ContentPriority priority = 1;

    /// <summary>All places of the game, in load order.</summary>
    public static IEnumerable<LocationTemplate> All => CMSManager.GetAtomsOfType<LocationTemplate>();

    /// <summary>The places on the map, each with a scene of its own.</summary>
    public static IEnumerable<LocationTemplate> OnMap => GetBest(All.Where(static place => place.IsVisible));

    public Action? onNewnessChanged { get; set; }

    public bool IsUnlocked => Inventory.Instance.IsLocationUnlocked(this);
    public bool IsHidden => hiddenConditional.Evaluate();
    public bool IsLocked => lockedConditional.Evaluate();

    /// <summary>Whether the place is on the map: it is unlocked and not hidden.</summary>
    public bool IsVisible => IsUnlocked && !IsHidden;

    /// <summary>Whether the shop can go to the place: it is visible and not locked.</summary>
    public bool IsAvailable => IsVisible && !IsLocked;

    IEnumerable<string> IComposesTextKeys.ComposedTextKeys => [$"{name}_At", $"{name}_Wants", $"{name}_Busy"];

    /// <summary>
    /// Returns one of some places for each of their scenes: that with the highest priority to which the shop can go, or
    /// else that with the highest priority.
    /// </summary>
    public static IEnumerable<LocationTemplate> GetBest(IEnumerable<LocationTemplate> places) =>
        from place in places
        group place by place.scene into rivals
        select rivals.MaxBy(static place => (place.IsAvailable, place.priority))!;

    /// <summary>Returns the place's name in the current language.</summary>
    public string GetName() => title.GetFirstClean();

    /// <summary>Returns the name of the place's page in the journal.</summary>
    public string GetJournalPagePath() => journalPage?.name ?? name;

    /// <summary>Returns the entry fee with travel cost and discount, rounded half to even and never negative.</summary>
    public int GetPriceOfAttendance()
    {
        float price = priceOfAttendance + (travelCost?.GetValue() ?? 0);
        price -= price * (travelCostDiscount?.GetValue() ?? 0);
        return float.IsFinite(price) ? Math.Max(0, (int)MathF.Round(price)) : 0;
    }

    /// <summary>Returns the seconds after the start of the visitor phase at which a visitor of the day comes.</summary>
    /// <param name="visitorIndex">The visitor's place in the day's order, from 0.</param>
    /// <param name="visitorAmount">The number of visitors on the day.</param>
    public float GetTimeOfVisitor(int visitorIndex, int visitorAmount)
    {
        if (visitorAmount == 0) return 0;
        if (visitorsOverTime is not { KeyCount: > 0 } density) return totalDuration / visitorAmount * visitorIndex;
        if (density.EndTime <= 0) return 0;

        float totalIntegral = 0;
        for (int step = 0; step <= _PRECISION; step++) totalIntegral += Sample(step);

        float target = (visitorIndex + 0.5f) / visitorAmount * totalIntegral;
        float sum = 0;
        for (int step = 0; step <= _PRECISION; step++)
        {
            sum += Sample(step);
            if (target <= sum) return totalDuration * step / _PRECISION;
        }

        return totalDuration;

        float Sample(int step) => density.Evaluate(density.EndTime * step / _PRECISION);
    }

    /// <summary>Puts the place on the player's map and marks it as new.</summary>
    public void Unlock()
    {
        if (Inventory.HasInstance) Inventory.Instance.AddLocation(this);
    }

    public TooltipData GetTooltipData()
    {
        string body = description.GetModifiedProperty(
            new StaticReplacementPair("$Price", GetPriceOfAttendance().ToMoneyString()),
            new StaticReplacementPair("$BasePrice", priceOfAttendance.ToMoneyString()));
        return new(GetName(), body);
    }

    public Picture? GetSprite() =>
        spriteOverrides.FirstOrDefault(static entry => entry.conditional.Evaluate())?.sprite ?? _sprite;

    public int GetPriority() => priority;

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(LocationTemplate), scene);

    public void Setup()
    {
        hiddenConditional.Setup();
        lockedConditional.Setup();
        lockedConditional.onValueChanged += isLocked => OnValueChanged(!isLocked);
    }

    /// <summary>Records that the place can be chosen from now on, or no longer.</summary>
    public void OnValueChanged(bool isOpen) => this.SetOccured(isOpen ? OC_UNLOCKED : OC_LOCKED);

    /// <summary>An icon that a place has while a condition holds.</summary>
    public sealed class SpriteOverride
    {
        public required Picture sprite;
        public required Conditional conditional;
    }
}
