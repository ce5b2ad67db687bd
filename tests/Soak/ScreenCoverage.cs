using Engine;
using Framework;
using Game;

namespace Soak;

/// <summary>Counts how often each scene, phase of a day, screen and window was opened.</summary>
sealed class ScreenCoverage(Diary diary)
{
    readonly HashSet<string> seen = [];
    HashSet<string> open = [];
    string? scene, phase, window;

    /// <summary>The kinds of screens that were never open.</summary>
    public IEnumerable<string> Missing => GameDefinition.Current.Assemblies
        .SelectMany(static assembly => assembly.GetTypes())
        .Where(static type => type.IsAssignableTo(typeof(LocalUIManager)) && !type.IsAbstract && !IsForDevelopers(type))
        .Select(static type => type.Name)
        .Except(seen);

    /// <summary>Notes what has been opened since the last call.</summary>
    public void Update()
    {
        HashSet<string> now =
        [
            .. World.GetAll<LocalUIManager>(activeOnly: true).Select(static screen => screen.GetType().Name),
        ];
        foreach (string screen in now.Except(open)) diary.Note("screens", screen);
        open = now;
        seen.UnionWith(now);

        Note("scenes", SceneLoader.CurrentGameSceneAddress, ref scene);
        Note("phases", Location.Current?.currentState.ToString(), ref phase);
        Note("windows in front", ModalStack.Top?.Object.Name, ref window);
    }

    static bool IsForDevelopers(Type type) => type.IsAssignableTo(typeof(DeveloperPanel));

    void Note(string kind, string? now, ref string? before)
    {
        if (now is not null && now != before) diary.Note(kind, now);
        before = now;
    }
}
