using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>Plays a step of the tutorial to its end, or until the player switches the tutorial off.</summary>
public abstract class CompletionBehavior
{
    /// <summary>Returns a coroutine that plays a step.</summary>
    public abstract IEnumerator GetNext(TutorialAsset context);

    /// <summary>Stops whatever playing a step has started. Does nothing if the step is not being played.</summary>
    public abstract void Abort(TutorialAsset context);

    private protected static void RecordStart(TutorialAsset context)
    {
        Log.Message($"[Tutorial]Started {context.name}");
        context.SetOccured(TutorialAsset.OC_Tutorial_Started);
    }

    /// <summary>Records that a step no longer waits to be completed.</summary>
    private protected static void RecordEnd(TutorialAsset context)
    {
        // A scene that is destroyed by a restart outlives the run.
        if (OccurrenceManager.HasInstance) context.ResetOccured(TutorialAsset.OC_While_Tutorial_Active);
    }

    private protected static void RecordCompletion(TutorialAsset context)
    {
        context.SetOccured(TutorialAsset.OC_Tutorial_Completed);
        Log.Message($"[Tutorial]Completed {context.name}");
    }
}

/// <summary>Plays a step that is completed when a condition holds.</summary>
public sealed class CompletionBehaviorCondition : CompletionBehavior
{
    public Conditional completionCondition = new();

    public override IEnumerator GetNext(TutorialAsset context)
    {
        completionCondition.Setup();
        RecordStart(context);
        if (completionCondition.Evaluate())
        {
            Log.Warning($"[Tutorial]{context.name} was immediately completed, active state will be skipped.");
            completionCondition.Dispose();
            RecordCompletion(context);
            yield break;
        }

        context.SetOccuredNonPersistent(TutorialAsset.OC_While_Tutorial_Active);
        while (!completionCondition.Evaluate())
        {
            if (!TutorialStack.IsTutorialActive)
            {
                Abort(context);
                Log.Message($"[Tutorial]Skipped {context.name}");
                yield break;
            }
            yield return null;
        }

        Abort(context);
        RecordCompletion(context);
    }

    public override void Abort(TutorialAsset context)
    {
        if (!completionCondition.IsSetup) return;

        RecordEnd(context);
        completionCondition.Dispose();
    }
}

/// <summary>
/// Plays a step that consists of other steps, in the order of their list. Each time it is played it goes on to the next
/// available one, and is completed when none is left.
/// </summary>
public sealed class CompletionBehaviorStack : CompletionBehavior
{
    public TutorialAsset[] subAssets = [];

    int _currentIndex = -1;

    public override IEnumerator GetNext(TutorialAsset context)
    {
        if (_currentIndex < 0)
        {
            _currentIndex = 0;
            RecordStart(context);
            context.SetOccuredNonPersistent(TutorialAsset.OC_While_Tutorial_Active);
        }

        while (_currentIndex < subAssets.Length && !subAssets[_currentIndex].IsAvailable) _currentIndex++;

        if (_currentIndex >= subAssets.Length)
        {
            RecordEnd(context);
            RecordCompletion(context);
            _currentIndex = -1;
            yield break;
        }

        yield return subAssets[_currentIndex].GetNext();
        if (TutorialStack.IsTutorialActive) yield break;

        Abort(context);
        Log.Message($"[Tutorial]Quitting out of {context.name} because Tutorial is not active ");
    }

    public override void Abort(TutorialAsset context)
    {
        if (_currentIndex < 0) return;

        RecordEnd(context);
        if (_currentIndex < subAssets.Length) subAssets[_currentIndex].Abort();
        _currentIndex = -1;
    }
}
