using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that fills one phase of a shop day: it plays a scripted sequence and then applies an effect. It plays at
/// most once a day.
/// </summary>
public sealed class LocationState : Asset, IContentAtom, IPriorityAtom, IContentAtomQuery
{
    public const string OC_Occured = "Occured", OC_While_Active = "While Active";

    public LocationStateType locationState;
    public ContentPriority priority = 1;

    /// <summary>Whether the asset plays only once in a run. The assets of an ordinary day must turn this off.</summary>
    public bool justOnce = true;

    /// <summary>Whether the phase ends with this asset. Otherwise the phase's next available asset follows.</summary>
    public bool fillsState = true;

    public Conditional availableCondition = new();
    public IEmoteMember emoteMember = new InstantCompletionYielder();

    /// <summary>An effect to apply at the end. One that can be undone is undone at once.</summary>
    public Effect? onCompleteEffect;

    public bool IsAvailable
    {
        get
        {
            bool isSpent = this.TryGetOccurence(OC_Occured, out var played) && (justOnce || played.OccuredToday);
            return !isSpent && availableCondition.EvaluateRecalculating();
        }
    }

    /// <summary>
    /// Returns a coroutine that plays one phase: its available assets, highest priority first, up to the first that
    /// fills it. A phase without any ends at once.
    /// </summary>
    public static IEnumerator GetOrAwait(LocationStateType phase)
    {
        while (CMSManager.TryGetHighestPriorityAvailableAtom<LocationState>(out var state, phase))
        {
            yield return state.YieldThis();
            if (state.fillsState) break;
        }
    }

    /// <summary>
    /// Returns a coroutine that plays the asset. If it is stopped early, the effect is not applied, and the asset counts
    /// as not played.
    /// </summary>
    public IEnumerator YieldThis()
    {
        Log.Message($"Current {locationState} LocationState: {name} ");
        this.SetOccured(OC_Occured);
        this.SetOccuredNonPersistent(OC_While_Active);
        bool isComplete = false;
        try
        {
            yield return EmoteMemberPlayer.StartEmote(emoteMember, EmoteContext.Default);

            Log.Message($"Completed {locationState} LocationState: {name} ");
            onCompleteEffect?.Start(GameplayEffect.None);
            isComplete = true;
        }
        finally
        {
            if (!isComplete && this.TryGetOccurence(OC_Occured, out var played)) played.TakeBack();
            Stop();
        }
    }

    public int GetPriority() => priority;

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(LocationState), locationState);

    void Stop()
    {
        EmoteMemberPlayer.StopEmote(emoteMember, EmoteContext.Default);
        onCompleteEffect?.Stop(GameplayEffect.None);
        onCompleteEffect?.Reset(GameplayEffect.None);
        this.ResetOccured(OC_While_Active);
    }
}
