using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The component of a scene that plays the tutorial's steps in it, one at a time, as long as the run is in its tutorial
/// phase. The setting <see cref="SettingID.SkipTutorial"/> ends that phase in every run that is played with it.
/// </summary>
public sealed class TutorialStack : Component
{
    const string PhaseFlag = "Tutorial";

    /// <summary>Whether the run is in its tutorial phase.</summary>
    public Conditional tutorialCondition = new();

    /// <summary>Called when the component begins to play steps, and when the tutorial phase has ended.</summary>
    public Action? onStart, onComplete;

    // By falling priority. Steps with the same one stay in load order.
    readonly TutorialAsset[] steps =
        [.. CMSManager.GetAtomsOfType<TutorialAsset>(true).OrderByDescending(static step => step.priority)];

    TutorialAsset? _current;

    /// <summary>Whether steps are played. A step that is not completed ends when this is cleared.</summary>
    public static bool IsTutorialActive { get; set; }

    /// <summary>Makes all of the tutorial's steps unavailable for the rest of the run.</summary>
    public static void DisposeTutorialAssets()
    {
        foreach (var step in CMSManager.GetAtomsOfType<TutorialAsset>()) step.Dispose();
    }

    public void StartTutorialLoop()
    {
        if (SettingsManager.Instance is null) Log.Warning("[TutorialStack] The SettingsManager is not setup, yet.");
        SettingID.SkipTutorial.Subscribe(DisableTutorial);
        StartCoroutine(PlaySteps());
    }

    /// <summary>Ends the tutorial for the rest of the run, if the player has chosen to skip it.</summary>
    public static void DisableTutorial()
    {
        if (!SettingID.SkipTutorial.GetValue(false)) return;

        IsTutorialActive = false;
        GameState.SetBool(PhaseFlag, false);
        DisposeTutorialAssets();
    }

    /// <summary>Destroys the scene object that carries the component.</summary>
    public void DestroyThis() => Object.Destroy();

    protected override void OnStarted()
    {
        GameState.IsTutorialShowing = false;
        IsTutorialActive = false;

        DisableTutorial();          // the player may have chosen to skip it before the run began
        if (tutorialCondition.Evaluate()) StartTutorialLoop();
        else DisposeTutorialAssets();
    }

    protected override void OnDestroyed()
    {
        SettingID.SkipTutorial.Unsubscribe(DisableTutorial);
        tutorialCondition.Dispose();
        _current?.Abort();
        _current = null;

        // The next scene may have no tutorial that would clear it, and would then never save.
        GameState.IsTutorialShowing = false;
    }

    IEnumerator PlaySteps()
    {
        IsTutorialActive = true;
        onStart?.Invoke();
        tutorialCondition.Setup();

        while (tutorialCondition.Evaluate())
        {
            _current = FindNextStep();
            GameState.IsTutorialShowing = _current is not null;
            if (_current is not null) yield return _current.GetNext();

            _current = null;
            yield return null;
        }

        onComplete?.Invoke();
        tutorialCondition.Dispose();
        GameState.IsTutorialShowing = false;
    }

    TutorialAsset? FindNextStep()
    {
        foreach (var step in steps)
        {
            if (step.IsAvailable) return step;
        }
        return null;
    }
}
