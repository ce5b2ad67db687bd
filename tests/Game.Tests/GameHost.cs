using System.Diagnostics;
using Engine;

namespace Game.Tests;

/// <summary>The real game from its start on, without a window, and with a folder of its own for the player's files.</summary>
sealed class GameHost : IDisposable
{
    const float FrameSeconds = 1 / 60f;
    static readonly TimeSpan patience = TimeSpan.FromSeconds(20);

    readonly SynchronizationContext? outer = SynchronizationContext.Current;
    readonly bool ownsFolder;

    /// <param name="folder">The files of an earlier game.</param>
    public GameHost(string? folder = null)
    {
        ownsFolder = folder is null;
        Folder = folder ?? Directory.CreateTempSubdirectory("wrenfold").FullName;
        StaticState.Reset();
        DataFolder.Choose(Folder);
        MainThread.Install();
        _ = GameInitializerManaged.Start();
    }

    public string Folder { get; }

    public GameHost Until(Func<bool> condition)
    {
        long start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            if (Stopwatch.GetElapsedTime(start) > patience) throw new TimeoutException("it never came to that");
            Frame.Step(FrameSeconds);
        }
        return this;
    }

    public GameHost UntilIn(string scene) => Until(() => GameInitializerManaged.initialized && !SceneLoader.isLoadingScene && SceneLoader.IsCurrentScene(scene));

    /// <summary>Chooses a button, as a click would.</summary>
    public GameHost Press(string name)
    {
        ((Button)World.Find(name, activeOnly: true)!).OnSubmit!();
        return this;
    }

    public void Dispose()
    {
        GameInitializerManaged.End();
        World.Clear();
        SynchronizationContext.SetSynchronizationContext(outer);
        if (ownsFolder) Directory.Delete(Folder, recursive: true);
    }
}
