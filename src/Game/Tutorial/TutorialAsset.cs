using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that is one step of the tutorial. The <see cref="TutorialStack"/> of a scene plays the available step with
/// the highest priority. A step that was completed once never returns.
/// </summary>
public sealed class TutorialAsset : Asset, IContentAtom, IContentAtomQuery, IPriorityAtom, ISetupableAtom
{
    public const string OC_Tutorial_Completed = "Tutorial_Completed";
    public const string OC_Tutorial_Started = "Tutorial_Started";

    /// <summary>The occurrence that lasts while the step waits to be completed. It is not saved.</summary>
    public const string OC_While_Tutorial_Active = "While_Tutorial_Active";

    /// <summary>Must hold for the step to begin. Once it has begun, only its completion ends it.</summary>
    public Conditional availableCondition = new();

    public ContentPriority priority = 1;

    /// <summary>Whether the step is played by itself. Otherwise it is only part of a step that lists it.</summary>
    public bool notManagedByParent;

    /// <summary>Plays the step and decides when it is completed.</summary>
    public CompletionBehavior _completionBehavior = new CompletionBehaviorCondition();

    int completionOccurenceHash;

    /// <summary>Whether the step can begin now. Once completed or disposed, it never can.</summary>
    public bool IsAvailable => availableCondition.IsSetup && availableCondition.Evaluate();

    public int GetPriority() => priority;

    /// <summary>
    /// Returns a coroutine that plays the step. It may have to be played again until it is completed.
    /// </summary>
    public IEnumerator GetNext() => _completionBehavior.GetNext(this);

    /// <summary>Stops what the step has started, when it is left before it was completed.</summary>
    public void Abort() => _completionBehavior.Abort(this);

    /// <summary>Makes the step unavailable for the rest of the run.</summary>
    public void Dispose()
    {
        if (!availableCondition.IsSetup) return;

        OccurrenceManager.Instance.UnsubscribeOccurence(completionOccurenceHash, Dispose);
        availableCondition.Dispose();
    }

    void IContentAtomQuery.SetupQuery(CMSDataTree root) =>
        root.Enqueue(this, typeof(TutorialAsset), notManagedByParent);

    void ISetupableAtom.Setup()
    {
        completionOccurenceHash = this.GetOccuredHash(OC_Tutorial_Completed);
        if (OccurrenceManager.Instance.HasOccured(completionOccurenceHash)) return;

        OccurrenceManager.Instance.SubscribeOccurence(completionOccurenceHash, Dispose);
        availableCondition.Setup();
    }
}
