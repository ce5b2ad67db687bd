using System.Runtime.CompilerServices;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Base class of rule tests: fresh static state, a new run, English, and a temporary data folder.</summary>
public abstract class GameTest : IDisposable
{
    protected GameTest()
    {
        StaticState.Reset();
        Rng.Source = new(1);
        Rng.PresentationSource = new(1);
        DataFolder.Use(PlayerFolder);
        GameSave.Instance = new();
        GameState.Instance.seed = 7;
        SetLanguage("en");
    }

    protected string PlayerFolder { get; } = Directory.CreateTempSubdirectory("wrenfold").FullName;

    public virtual void Dispose()
    {
        World.Clear();                  // ends its sounds, which a later test might hear
        ManagedFileSystem.WhenIdle().Wait();
        StaticState.ResetCarriedOver();
        Directory.Delete(PlayerFolder, recursive: true);
        GC.SuppressFinalize(this);
    }

    protected static void SetLanguage(string language) => LocalizationManager.Setup(language).Wait();

    protected static void Play(float seconds)
    {
        const float Step = 0.01f;
        for (float time = Step / 2; time < seconds; time += Step) Frame.Step(Step);
    }

    /// <summary>Runs an action and returns the lines that it logged.</summary>
    internal static string CaptureLog(Action action)
    {
        var lines = new List<string>();
        void Add(LogLevel level, string line) => lines.Add(line);
        Log.OnLine += Add;
        action();
        Log.OnLine -= Add;
        return string.Join('\n', lines);
    }

    // Runs before any test, so that the recorded values really are the initial ones.
    [ModuleInitializer]
    internal static void RecordInitialState() => GameHost.RecordInitialState();
}
