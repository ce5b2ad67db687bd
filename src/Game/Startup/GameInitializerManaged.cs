using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The life of the program: how it starts, again after every restart, and how it ends. Whoever is no component hears from
/// here of every frame.
/// </summary>
public static class GameInitializerManaged
{
    /// <summary>Every frame before all others, also while the game starts.</summary>
    public static event Action? OnUpdateAlways;
    public static event Action? OnUpdate, OnFixedUpdate, OnLateUpdate;

    /// <summary>The window has another size in pixels. Called in the first frame too.</summary>
    public static event Action? OnResolutionChanged;
    public static event Action? OnApplicationInitialized, OnSavingToQuitOrReset, OnAppilcationQuit;

    /// <summary>From the beginning of the start until the first scene stands. Stays true when a step fails.</summary>
    public static bool initializing { get; private set; }

    /// <summary>True once everything has been started, until the program ends.</summary>
    public static bool initialized { get; private set; }
    public static bool isQuitting { get; private set; }
    public static bool savingToQuitOrReset { get; private set; }

    /// <summary>From nothing but the engine to the first scene.</summary>
    public static async Task Start()
    {
        Window.OnCloseRequested += SaveAndQuit;
        World.Add(new SceneObject("GameInitBase") { Components = [new Relay()] });
        (initializing, initialized, Window.RunsInBackground) = (true, false, true);
        Log.Message($"Started Async Initizalization at {GameLoop.TimeSinceProcessStart.TotalSeconds:0.00}");
        try { await StartupSteps.All.InitAsync(); }
        catch (Exception error)
        {
            // Perhaps there is no language yet, and what went wrong is said in English anyway.
            Alert.Show("Wrenfold cannot start", $"{InitializationStep.FailedStep}: {error.Message}", [new("Quit", Quit)]);
            return;
        }
        Log.Message($"Completed Async Initizalization at {GameLoop.TimeSinceProcessStart.TotalSeconds:0.00}");
        (initializing, initialized) = (false, true);
        OnApplicationInitialized.InvokeSafely(nameof(GameInitializerManaged));
    }

    /// <summary>During a restart there is nothing to save: that was done before.</summary>
    public static void SaveAndQuit()
    {
        if (GameResetter.isReloading) Quit(); else SaveAnd(Quit);
    }

    public static void SaveAndReset() => SaveAnd(static () => GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE));

    public static void Quit() => GameLoop.Quit();

    /// <summary>After the last frame. What is still being written has to arrive.</summary>
    public static void End()
    {
        Log.Message("Started Application Quit");
        (initialized, isQuitting) = (false, true);
        OnAppilcationQuit.InvokeSafely(nameof(GameInitializerManaged));
        OnAppilcationQuit = null;
        Tween.StopAll();
        ManagedFileSystem.WhenIdle().Wait();
        DataFolder.Unlock();
        Log.Message("Completed Application Quit");
    }

    static async void SaveAnd(Action action)
    {
        if (savingToQuitOrReset || GameResetter.isReloading) return;
        savingToQuitOrReset = true;
        OnSavingToQuitOrReset.InvokeSafely(nameof(GameInitializerManaged));
        try { await GameSave.TrySave(); }
        finally { savingToQuitOrReset = false; }
        action();
    }

    /// <summary>Hands every frame on. A listener that fails ends the callback for this frame.</summary>
    sealed class Relay : Component
    {
        Vector2 size;

        protected override void OnUpdate()
        {
            OnUpdateAlways?.Invoke();
            if (!initializing) GameInitializerManaged.OnUpdate?.Invoke();
            if (size == Screen.Size) return;
            size = Screen.Size;
            OnResolutionChanged?.Invoke();
        }

        protected override void OnFixedUpdate()
        {
            if (!initializing) GameInitializerManaged.OnFixedUpdate?.Invoke();
        }

        protected override void OnLateUpdate()
        {
            if (initialized) GameInitializerManaged.OnLateUpdate?.Invoke();
        }
    }
}
