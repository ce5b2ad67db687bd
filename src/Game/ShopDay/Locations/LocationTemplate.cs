using Engine;

namespace Game;

/// <summary>An asset that defines a place at which the shop can open.</summary>
public sealed class LocationTemplate
    : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery, ISetupableAtom, ITooltip, INewable<LocationTemplate>
{
    public const string OC_UNLOCKED = "Unlocked", OC_VISITED = "Visited", OC_LOCKED = "Locked";

    /// <summary>The address of the location's scene, such as "Harbour".</summary>
    public string scene = "";

    public int priceOfAttendance = 10;

    /// <summary>The length of the visitors' timetable in seconds.</summary>
    public float totalDuration = 120;

    public LocalizedString title = new();
    public LocalizedString description = new();
    public Picture? _sprite;
    public Conditional hiddenConditional = (Condition)false;
    public Conditional lockedConditional = (Condition)false;
    public int priority = 1;

    public Action? onNewnessChanged { get; set; }

    /// <summary>Whether the location is unlocked and not hidden.</summary>
    public bool IsVisible => throw new NotImplementedException();

    public bool IsLocked => lockedConditional.Evaluate();

    /// <summary>Whether the shop can go to the location: it is visible and not locked.</summary>
    public bool IsAvailable => IsVisible && !IsLocked;

    /// <summary>Returns the location's name in the current language.</summary>
    public string GetName() => title.GetFirstClean();

    /// <summary>Returns today's entry fee, with travel cost and discount.</summary>
    public int GetPriceOfAttendance() => throw new NotImplementedException();

    /// <summary>Returns the seconds from the start of the visitor phase at which one of a day's visitors comes.</summary>
    public float GetTimeOfVisitor(int visitorIndex, int visitorAmount) => throw new NotImplementedException();

    /// <summary>Returns the run's record of the location.</summary>
    public LocationData GetData() => StatisticsData.Instance.GetOrAdd(this);

    public void Unlock() => throw new NotImplementedException();

    public TooltipData GetTooltipData() => throw new NotImplementedException();
    public Picture? GetSprite() => _sprite;
    public int GetPriority() => priority;
    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(LocationTemplate), scene);

    public void Setup()
    {
        hiddenConditional.Setup();
        lockedConditional.Setup();
    }
}
