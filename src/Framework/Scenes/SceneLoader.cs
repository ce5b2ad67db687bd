using Engine;
using static Framework.SceneLoader.SceneLoadingState;

namespace Framework;

/// <summary>
/// Replaces the current game scene with another, in a fixed sequence of loading states. A listener of
/// <see cref="OnLocationLoadingStateChanged"/> can hold up a state by calling <see cref="AddAwaitedOperation"/>.
/// </summary>
public static class SceneLoader
{
    public const string UI_SCENE = "UI";
    public const string MAIN_MENU_SCENE = "MainMenu";
    public const string MAP_SCENE = "Map";
    public const string STOCKING_SCREEN_SCENE = "StockingScreen";
    public const string CUSTOMIZATION_SCREEN_SCENE = "CustomizationScreen";

    /// <summary>Mask of the scene loader's states during which a game scene exists and is active.</summary>
    public const SceneLoadingState DefaultSceneEnabledStates =
        SceneActivatedBeforeFadeIn | FadeIn | SceneLoaded | BeforeFadeOut | FadeOut;

    const int _SCENE_BUFFER_LENGTH = 3;

    static readonly List<string> previousScenes = [];
    static AsyncPriorityQueue asyncStateQueue = new();
    static SceneObject? gameScene;

    /// <summary>Raised when a scene change enters a loading state, before the work of that state runs.</summary>
    public static event Action<SceneLoadingState>? OnLocationLoadingStateChanged;

    public static SceneLoadingState LoadingState { get; private set; }
    public static string CurrentGameSceneAddress { get; private set; } = "";

    /// <summary>Whether a scene change can be requested, because none is running.</summary>
    public static bool IsReady => LoadingState is None or SceneLoaded;

    /// <summary>Whether a scene change is running, or the first scene has not been loaded yet.</summary>
    public static bool isLoadingScene => LoadingState != SceneLoaded;

    /// <summary>Whether no game scene has begun to load yet.</summary>
    public static bool LoadingFromEmptyScene => CurrentGameSceneAddress == "";

    public static bool IsCustomizationScene => IsCurrentScene(CUSTOMIZATION_SCREEN_SCENE);

    /// <summary>
    /// Whether the game can be saved at any time in the current scene. True in the scenes between shop days: the map,
    /// shelf stocking and furnishing.
    /// </summary>
    public static bool IsSavingScene => IsBetweenDays(CurrentGameSceneAddress);

    public static bool IsCurrentScene(string address) =>
        address.Equals(CurrentGameSceneAddress, StringComparison.OrdinalIgnoreCase);

    /// <summary>The start-up step that creates the UI and the audio listener, which outlive all game scenes.</summary>
    public static void LoadUIScene()
    {
        asyncStateQueue = new();
        World.Add(GameDefinition.Current.CreateUI());
        World.Add(new InputBlocker());
        World.Add(new SceneObject("Audio Listener") { Components = [new AudioListenerController()] });
    }

    /// <summary>
    /// Changes to the game scene with the given address, and completes when it can be played. The request is dropped
    /// while another change is running.
    /// </summary>
    public static Task LoadScene(string address)
    {
        if (!IsReady) return Task.CompletedTask;

        if (address == "")
        {
            Log.Error("No address to load has been provided, stopping to load scenes.");
            return Task.CompletedTask;
        }

        TryInsertPreviousScene(address);
        return ChangeScene(address);
    }

    /// <summary>
    /// Changes back to the previous scene among the map, shelf stocking and furnishing, or to the map if there
    /// is none.
    /// </summary>
    public static Task TryLoadPreviousScene()
    {
        if (previousScenes.Count < 2) return LoadScene(MAP_SCENE);

        previousScenes.RemoveAt(previousScenes.Count - 1);
        return LoadScene(previousScenes[^1]);
    }

    /// <summary>
    /// Makes the current stage of a scene change wait for asynchronous work. Higher priorities run first; among equal
    /// ones, the latest added.
    /// </summary>
    public static void AddAwaitedOperation(int priority, Func<Task> work) =>
        asyncStateQueue.AddTask(priority, work);

    static async Task ChangeScene(string address)
    {
        try
        {
            double unloadSeconds = await BenchmarkingUtility.Measure(LeaveScene());
            double loadSeconds = await BenchmarkingUtility.Measure(EnterScene(address));
            Log.Message($"[SceneLoader]Loading {CurrentGameSceneAddress} took {unloadSeconds + loadSeconds:0.00}s, "
                + $"taking up {unloadSeconds:0.00}s for unloading.");
        }
        catch (Exception error) when (GameInitializerManaged.initialized)
        {
            // Nobody waits for a change during play, so the loading screen would stay forever.
            GameInitializerManaged.GiveUp($"{GameDefinition.Current.Name} cannot go on", Text.Verbatim(error.Message));
        }
    }

    static async Task LeaveScene()
    {
        await EnterState(BeforeFadeOut, FreezeCamera);
        await EnterState(FadeOut);
        await EnterState(BeforeUnloadingScene);
        PerformanceManager.IsLoadingMode = true;
        await EnterState(UnloadingScene, Unload);
    }

    static async Task EnterScene(string address)
    {
        var failure = await LoadWithFallback(address);
        var memoryRelease = Task.Run(NativeHeap.ReleaseFreeMemory);
        await EnterState(BeforeActivatingScene);
        await EnterState(ActivatingScene, Activate);
        PerformanceManager.IsLoadingMode = false;

        await EnterState(SceneActivatedBeforeFadeIn);
        await CleanupMemory(memoryRelease);
        await EnterState(FadeIn);
        await EnterState(SceneLoaded);
        if (failure is not null) Explain(address, failure);
    }

    /// <summary>
    /// Builds a scene. If that fails it tries the map, then the main menu, and throws if both fail too. Returns why the
    /// scene itself could not be built, or null.
    /// </summary>
    static async Task<Exception?> LoadWithFallback(string address)
    {
        Exception? failure = null;
        foreach (string candidate in ((string[])[address, MAP_SCENE, MAIN_MENU_SCENE]).Distinct())
        {
            CurrentGameSceneAddress = candidate;
            GameDefinition.Current.OnSceneChosen(candidate);
            await EnterState(BeforeLoadingScene);
            await EnterState(LoadingScene, Load);
            if (gameScene is not null) return failure;
        }

        throw new InvalidOperationException($"neither {address} nor any other scene can be loaded", failure);

        async Task Load()
        {
            try
            {
                gameScene = await GameDefinition.Current.BuildScene(CurrentGameSceneAddress);
            }
            catch (Exception error)
            {
                failure ??= error;
                throw;                  // the queue logs it
            }
        }
    }

    /// <summary>Tells the player why they are not in the scene to which they wanted to go.</summary>
    static void Explain(string address, Exception failure)
    {
        var detail = Text.Verbatim($"{address}: {failure.Message}");
        var message = Text.Key("Error_Scene").With("$Detail", detail);
        Alert.Show(Text.Key("Error_Title"), message, new AlertButton(Text.Key("Close")));
    }

    /// <summary>
    /// Enters a stage of a scene change, notifies listeners, and completes when all work for that stage is done.
    /// </summary>
    /// <param name="work">The loader's own work, which runs before that of listeners with priority 0.</param>
    static Task EnterState(SceneLoadingState state, Func<Task>? work = null)
    {
        LoadingState = state;
        OnLocationLoadingStateChanged.InvokeSafely(state, nameof(SceneLoader));
        DirtyTrackedValue.RefreshAll();

        if (work is not null) AddAwaitedOperation(0, work);
        return asyncStateQueue.ExecuteAndClear();
    }

    /// <summary>
    /// Disables the outgoing scene's camera rigs, so that the view stands still while the loading screen fades in.
    /// </summary>
    static Task FreezeCamera()
    {
        foreach (var rig in gameScene?.GetAll<CameraRig>() ?? []) rig.Enabled = false;
        return Task.CompletedTask;
    }

    static Task Unload()
    {
        gameScene?.Destroy();
        gameScene = null;
        return Task.CompletedTask;
    }

    static Task Activate()
    {
        World.Add(gameScene!);
        return Task.CompletedTask;
    }

    /// <summary>
    /// Moves the new scene out of the garbage collector's young generations, so that the short collections during play
    /// need not copy it. Everything older is collected in the background, or the music would stutter.
    /// </summary>
    /// <param name="memoryRelease">
    /// Gives back what native libraries have left free after loading: with software rendering some 100 MB.
    /// </param>
    static async Task CleanupMemory(Task memoryRelease)
    {
        const int YoungGenerations = 2;
        for (int i = 0; i < YoungGenerations; i++) GC.Collect(YoungGenerations - 1);
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);

        // Whether the release has ended by now must not decide in which frame a simulated game goes on.
        await memoryRelease.ConfigureAwait(
            ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.ForceYielding);
    }

    /// <summary>Records a scene between two shop days in the history that leads back; others are left out.</summary>
    static void TryInsertPreviousScene(string address)
    {
        bool isRepeat = previousScenes is [.., var last] && last == address;
        if (isRepeat || !IsBetweenDays(address)) return;

        previousScenes.Add(address);
        if (previousScenes.Count > _SCENE_BUFFER_LENGTH) previousScenes.RemoveAt(0);
    }

    /// <summary>
    /// Returns whether a scene id names one of the scenes between two shop days: the map, shelf stocking or shop
    /// furnishing.
    /// </summary>
    static bool IsBetweenDays(string address) =>
        address is MAP_SCENE or STOCKING_SCREEN_SCENE or CUSTOMIZATION_SCREEN_SCENE;

    /// <summary>The states of a scene change, declared in the order in which they occur.</summary>
    [Flags]
    public enum SceneLoadingState
    {
        None = 0,
        BeforeFadeOut = 128,
        FadeOut = 256,
        BeforeUnloadingScene = 512,
        UnloadingScene = 1024,
        BeforeLoadingScene = 1,
        LoadingScene = 2,
        BeforeActivatingScene = 4,
        ActivatingScene = 8,
        SceneActivatedBeforeFadeIn = 16,
        FadeIn = 32,
        SceneLoaded = 64,
    }
}
