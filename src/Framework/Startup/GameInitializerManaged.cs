using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// The application's life cycle: runs the start-up steps, saves before quitting, and relays the frame callbacks as
/// static events to objects that are not components.
/// </summary>
public static class GameInitializerManaged
{
    /// <summary>Raised every frame before <see cref="OnUpdate"/>, also during start-up.</summary>
    public static event Action? OnUpdateAlways;

    /// <summary>The update, fixed-update and late-update events of a frame. Not raised during start-up.</summary>
    public static event Action? OnUpdate, OnFixedUpdate, OnLateUpdate;

    /// <summary>Raised in the first frame, and whenever the window's size in pixels has changed.</summary>
    public static event Action? OnResolutionChanged;

    /// <summary>Raised when start-up has completed, after the launch and after every restart.</summary>
    public static event Action? OnApplicationInitialized;

    /// <summary>Raised before the final save when the player quits or returns to the main menu.</summary>
    public static event Action? OnSavingToQuitOrReset;

    /// <summary>Raised once after the last frame, before the process ends.</summary>
    public static event Action? OnAppilcationQuit;

    /// <summary>Whether the start-up steps are still running. Stays true when a step fails.</summary>
    public static bool initializing { get; private set; }

    /// <summary>Whether start-up has completed and the application is not quitting.</summary>
    public static bool initialized { get; private set; }

    public static bool isQuitting { get; private set; }

    /// <summary>Whether the final save before quitting or returning to the main menu is running.</summary>
    public static bool savingToQuitOrReset { get; private set; }

    /// <summary>Runs all start-up steps up to the first scene. A failing step is shown in an alert.</summary>
    public static async Task Start()
    {
        Window.OnCloseRequested += SaveAndQuit;
        Window.OnDestroyed += SaveAndQuitWithoutAsking;
        Window.RunsInBackground = true;
        World.Add(new SceneObject("GameInitBase") { Components = [new FrameRelay()] });
        initializing = true;
        initialized = false;
        LocalizationManager.ConnectToEngine();      // also for a start that fails before it comes to the texts

        Log.Message($"Started Async Initizalization at {GameLoop.TimeSinceProcessStart.TotalSeconds:0.00}");
        try
        {
            await GameDefinition.Current.StartupSteps.InitAsync();
        }
        catch (StartError error)
        {
            Alert.Show(Text.Key("Error_Title"), await Explain(error), [new(Text.Key("Menu_Quit"), Quit)]);
            return;
        }
        catch (Exception error)
        {
            string step = error is ContentError ? "" : $"{InitializationStep.FailedStep}: ";
            string[] inTexts = [.. GameDefinition.Current.FindMistakesInTexts()];
            string[] problems = [.. error.Message.Split('\n').Union(ContentMistakes.Found).Union(inTexts)];
            string reason = step + string.Join('\n', ContentMistakes.Shorten(problems));
            GiveUp($"{GameDefinition.Current.Name} cannot start", await ExplainDamage(reason));
            return;
        }
        Log.Message($"Completed Async Initizalization at {GameLoop.TimeSinceProcessStart.TotalSeconds:0.00}");

        initializing = false;
        initialized = true;
        OnApplicationInitialized.InvokeSafely(nameof(GameInitializerManaged));
    }

    /// <summary>Saves the run, if the current scene allows it, and then ends the application.</summary>
    public static void SaveAndQuit()
    {
        if (GameResetter.isReloading) Quit();       // the run was saved before the restart began
        else SaveAnd(Quit);
    }

    /// <summary>Saves the run, if the current scene allows it, and then restarts into the main menu.</summary>
    public static void SaveAndReset() => SaveAnd(static () => GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE));

    /// <summary>
    /// Returns what the player has to know about a failed start, in the system's language if none has been loaded yet.
    /// </summary>
    public static async Task<Text> Explain(StartError error)
    {
        if (!LocalizationManager.IsSetup)
            await LocalizationManager.Setup(LocalizationManager.Languages.GetSystemLanguage()!.LanguageID);
        return Text.Key(error.TextKey).With("$Detail", Text.Verbatim(error.Detail));
    }

    /// <summary>
    /// Returns what to say if the content cannot be loaded. A developer has made a mistake. A player's game was whole
    /// once, so they are told how to mend it.
    /// </summary>
    /// <param name="problem">The messages of the errors, one a line.</param>
    public static async Task<Text> ExplainDamage(string problem)
    {
        if (BuildOptions.EnableDebugUI.IsActive()) return Text.Verbatim(problem);

        try
        {
            var advice = new StartError("Error_Damaged", problem);
            var text = await Explain(advice);
            if (LocalizationManager.HasKey(advice.TextKey)) return text;
        }
        catch (ContentError error)
        {
            Log.Error($"[{nameof(GameInitializerManaged)}] There is no list of languages: {error.Message}");
        }
        return Text.Verbatim($"Some of the game's files are damaged. Please install it again.\n{problem}");
    }

    /// <summary>Tells the player why the game cannot go on, and then ends it without saving.</summary>
    public static void GiveUp(string problem, Text reason)
    {
        // Not localized: there may be no language yet, and an error's message is English anyway.
        Alert.Show(Text.Plain(problem), reason, [new(Text.Plain("Quit"), Quit)]);
    }

    /// <summary>Ends the application after the current frame, without saving.</summary>
    public static void Quit() => GameLoop.Quit();

    /// <summary>Shuts the game down after the last frame. Blocks until all pending file writes have finished.</summary>
    public static void End()
    {
        Log.Message("Started Application Quit");
        initialized = false;
        isQuitting = true;
        OnAppilcationQuit.InvokeSafely(nameof(GameInitializerManaged));
        OnAppilcationQuit = null;

        Tween.StopAll();
        ManagedFileSystem.WhenIdle().Wait();
        DataFolder.Unlock();
        Log.Message("Completed Application Quit");
    }

    /// <summary>
    /// Starts a save and ends the application whether or not the save succeeds: without a window, the player could not
    /// answer the question after a failed save. <see cref="End"/> waits for the write.
    /// </summary>
    static void SaveAndQuitWithoutAsking()
    {
        SaveAndQuit();
        Quit();
    }

    static async void SaveAnd(Action action)
    {
        if (savingToQuitOrReset || GameResetter.isReloading) return;

        savingToQuitOrReset = true;
        OnSavingToQuitOrReset.InvokeSafely(nameof(GameInitializerManaged));
        try
        {
            await GameDefinition.Current.FinishBeforeLeaving();
        }
        finally
        {
            savingToQuitOrReset = false;
        }
        action();
    }

    /// <summary>Raises the static frame events. A listener that throws skips the later ones for that frame.</summary>
    sealed class FrameRelay : Component
    {
        Vector2 lastScreenSize;

        protected override void OnUpdate()
        {
            OnUpdateAlways?.Invoke();
            if (!initializing) GameInitializerManaged.OnUpdate?.Invoke();

            if (lastScreenSize == Screen.Size) return;
            lastScreenSize = Screen.Size;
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
