using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Brings the day's visitors into the scene, as children of its object: story characters at their planned times, and
/// ordinary visitors by the place's timetable.
/// </summary>
public sealed class VisitorSpawner : Component
{
    /// <summary>The property whose value multiplies the number of the day's visitors.</summary>
    public BoostableProperty? visitorBoostProperty;

    readonly List<Visitor> currentVisitors = [];        // on the way to the shop, or in it
    VisitorStack? visitorStack;
    SpecialVisitorManager? specialVisitorManager;

    /// <summary>Raised after each visitor has been created.</summary>
    public static event Action<Visitor>? OnVisitorSpawned;

    /// <summary>
    /// Whether spawning has started, nobody is due, and every visitor has left the shop or been removed.
    /// </summary>
    public bool IsFinished =>
        visitorStack is { IsEmpty: true } && specialVisitorManager is { IsEmpty: true } && currentVisitors.Count == 0;

    /// <summary>Returns a new look that a look template generates for a kind of visitor.</summary>
    public static CharacterVisStack GetVisualizationData(
        CharacterVisualizationTemplate look, VisitorTemplate visitor) => look.GenerateVisStack(visitor);

    /// <summary>Returns the dialogue for which a story character comes today, or null.</summary>
    public DialogSnippet? GetDialogSnippet(SpecialVisitorTemplate visitor) =>
        specialVisitorManager?.GetDialogSnippet(visitor);

    /// <summary>Plans a day's visitors at a place and lets them come. Those due at once exist on return.</summary>
    public void StartSpawning(LocationTemplate location)
    {
        StopCoroutines();
        visitorStack = new();
        specialVisitorManager = new(location);
        currentVisitors.Clear();

        visitorStack.InitVisitorList(visitorBoostProperty?.GetValue() ?? 1);
        Location.VisitorsSpawnedToday = 0;
        Location.VisitorsToday = visitorStack.VisitorsToday + specialVisitorManager.VisitorCount;

        var clock = Location.Current!.locationTime;
        StartCoroutine(SpawnCharacters(specialVisitorManager, clock));
        StartCoroutine(SpawnOrdinaryVisitors(visitorStack, specialVisitorManager, location, clock));
    }

    /// <summary>Creates a visitor now. Returns null if there is no look or no path for them.</summary>
    public Visitor? CreateVisitor(VisitorTemplate template)
    {
        if (TrySpawn(template) is not { } visitor)
        {
            specialVisitorManager?.StopWaitingFor(template);
            return null;
        }

        Location.VisitorsSpawnedToday++;
        currentVisitors.Add(visitor);
        visitor.OnVisitorDestroyed += Forget;
        OnVisitorSpawned.InvokeSafely(visitor, this);
        return visitor;
    }

    /// <summary>Removes all visitors at once, without their leaving the shop. Those who are due still come.</summary>
    public void DespawnAllVisitors()
    {
        Object.ClearChildren();
    }

    protected override void OnEnabled()
    {
        Visitor.OnVisitorLeftShop += OnVisitorLeft;
        Location.OnLocationStopped += StopCoroutines;
    }

    protected override void OnDisabled()
    {
        Visitor.OnVisitorLeftShop -= OnVisitorLeft;
        Location.OnLocationStopped -= StopCoroutines;
    }

    static bool MustStopForRestart()
    {
        if (GameResetter.isReloading) Log.Message("[VisitorSpawner] exiting spawn loop, because we are resetting.");
        return GameResetter.isReloading;
    }

    IEnumerator SpawnCharacters(SpecialVisitorManager plan, LocationTime clock)
    {
        float startTime = clock.PassedSeconds;
        while (plan.GetNextSpecialVisitor() is (var seconds, { } template))
        {
            while (clock.PassedSeconds < startTime + seconds) yield return null;
            if (MustStopForRestart()) yield break;

            CreateVisitor(template);
            Log.Message($"Spawned: {template.name}");
            plan.RemoveFirst();
        }
    }

    IEnumerator SpawnOrdinaryVisitors(
        VisitorStack stack, SpecialVisitorManager plan, LocationTemplate location, LocationTime clock)
    {
        while (!plan.DidAllFirstVisitorsEnterTheShop) yield return null;

        float startTime = clock.PassedSeconds;
        for (int i = 0; i < stack.VisitorsToday; i++)
        {
            float dueTime = startTime + location.GetTimeOfVisitor(i, stack.VisitorsToday);
            while (clock.PassedSeconds < dueTime) yield return null;
            if (MustStopForRestart()) yield break;

            var template = stack.GetNext()!;
            if (template.barks is null) Log.Error($"Visitor {template.name} has no barks.");
            CreateVisitor(template);
        }
    }

    // One broken look must not end the routine that brings all the other visitors.
    Visitor? TrySpawn(VisitorTemplate template)
    {
        try
        {
            var visitor = template.GenerateStack() is { } look ? VisitorBody.Spawn(look, Object) : null;
            if (visitor is not { pathFollower.Path: null }) return visitor;

            Log.Error($"Visitor {template.name} finds no path to the shop.");
            visitor.Object.Destroy();
            return null;
        }
        catch (Exception error)
        {
            Log.Exception(template, error);
            return null;
        }
    }

    void OnVisitorLeft(VisitorTemplate leaving)
    {
        currentVisitors.RemoveAll(static visitor => visitor.HasLeftShop);
        if (IsFinished) ScriptableEvent.TryInvoke("event_LastVisitorLeftShop");
    }

    void Forget(Visitor visitor)
    {
        currentVisitors.Remove(visitor);
        specialVisitorManager?.StopWaitingFor(visitor.Template);
    }
}
