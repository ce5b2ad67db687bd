using System.Diagnostics;
using Engine;
using static Game.SceneLoader.SceneLoadingState;

namespace Game;

/// <summary>
/// Keeps one game scene beside the interface, and changes it in steps. Whoever has something to do in a step listens to
/// <see cref="OnLocationLoadingStateChanged"/> and adds it there with <see cref="AddAwaitedOperation"/>: the change waits for it.
/// </summary>
public static class SceneLoader
{
    /// <summary>In the order in which a change runs through them.</summary>
    [Flags]
    public enum SceneLoadingState
    {
        None = 0,
        BeforeFadeOut = 128, FadeOut = 256, BeforeUnloadingScene = 512, UnloadingScene = 1024,
        BeforeLoadingScene = 1, LoadingScene = 2, BeforeActivatingScene = 4, ActivatingScene = 8, SceneActivatedBeforeFadeIn = 16,
        FadeIn = 32, SceneLoaded = 64,
    }

    public const string UI_SCENE = "UI", MAIN_MENU_SCENE = "MainMenu", MAP_SCENE = "Map",
        STOCKING_SCREEN_SCENE = "StockingScreen", CUSTOMIZATION_SCREEN_SCENE = "CustomizationScreen";

    /// <summary>While a game scene is there and active.</summary>
    public const SceneLoadingState DefaultSceneEnabledStates = SceneActivatedBeforeFadeIn | FadeIn | SceneLoaded | BeforeFadeOut | FadeOut;

    const int _SCENE_BUFFER_LENGTH = 3;

    static readonly List<string> previousScenes = [];
    static AsyncPriorityQueue asyncStateQueue = new();
    static SceneObject? gameScene;

    /// <summary>In every state, before its work is done.</summary>
    public static event Action<SceneLoadingState>? OnLocationLoadingStateChanged;

    public static SceneLoadingState LoadingState { get; private set; }
    public static string CurrentGameSceneAddress { get; private set; } = "";

    public static bool IsReady => LoadingState is None or SceneLoaded;

    /// <summary>Also before the first scene is there.</summary>
    public static bool isLoadingScene => LoadingState != SceneLoaded;
    public static bool LoadingFromEmptyScene => CurrentGameSceneAddress == "";
    public static bool IsCustomizationScene => IsCurrentScene(CUSTOMIZATION_SCREEN_SCENE);

    /// <summary>Where the run may be saved as it is.</summary>
    public static bool IsSavingScene => IsRemembered(CurrentGameSceneAddress);

    public static bool IsCurrentScene(string address) => address.Equals(CurrentGameSceneAddress, StringComparison.OrdinalIgnoreCase);

    /// <summary>A step of the start. The interface stays while game scenes come and go.</summary>
    public static void LoadUIScene()
    {
        asyncStateQueue = new();
        World.Add(new UIManager());
        World.Add(new InputBlocker());
    }

    /// <summary>Ends when the new scene can be played. While another change runs, nothing happens.</summary>
    public static Task LoadScene(string address)
    {
        if (!IsReady) return Task.CompletedTask;
        if (address == "")
        {
            Log.Error("No address to load has been provided, stopping to load scenes.");
            return Task.CompletedTask;
        }
        Remember(address);
        return Change(address);
    }

    /// <summary>Back to the scene before this one, or to the map.</summary>
    public static Task TryLoadPreviousScene()
    {
        if (previousScenes.Count < 2) return LoadScene(MAP_SCENE);
        previousScenes.RemoveAt(previousScenes.Count - 1);
        return LoadScene(previousScenes[^1]);
    }

    /// <summary>The present state lasts until the work is done. Higher priorities come first, among equals the newest.</summary>
    public static void AddAwaitedOperation(int priority, Func<Task> work) => asyncStateQueue.AddTask(priority, work);

    static async Task Change(string address)
    {
        long start = Stopwatch.GetTimestamp();
        await Enter(BeforeFadeOut, HoldCamera);
        await Enter(FadeOut);
        await Enter(BeforeUnloadingScene);
        SetLoading(true);
        await Enter(UnloadingScene, Unload);
        double unloaded = Stopwatch.GetElapsedTime(start).TotalSeconds;
        foreach (string next in (string[])[address, MAP_SCENE, MAIN_MENU_SCENE])        // whoever cannot get there comes out on the map
        {
            CurrentGameSceneAddress = next;
            await Enter(BeforeLoadingScene);
            await Enter(LoadingScene, Load);
            if (gameScene is not null) break;
        }
        if (gameScene is null) throw new InvalidOperationException($"neither {address} nor any other scene can be loaded");
        await Enter(BeforeActivatingScene);
        await Enter(ActivatingScene, Activate);
        SetLoading(false);
        await Enter(SceneActivatedBeforeFadeIn);
        await Enter(FadeIn, CleanupMemory);
        await Enter(SceneLoaded);
        Log.Message($"[SceneLoader]Loading {CurrentGameSceneAddress} took {Stopwatch.GetElapsedTime(start).TotalSeconds:0.00}s, taking up {unloaded:0.00}s for unloading.");
    }

    /// <param name="work">The loader's own part: before that of listeners with the same priority 0.</param>
    static Task Enter(SceneLoadingState state, Func<Task>? work = null)
    {
        LoadingState = state;
        OnLocationLoadingStateChanged.InvokeSafely(state, nameof(SceneLoader));
        DirtyTrackedValue.RefreshAll();
        if (work is not null) AddAwaitedOperation(0, work);
        return asyncStateQueue.ExecuteAndClear();
    }

    /// <summary>The view stands still while it is covered.</summary>
    static Task HoldCamera()
    {
        foreach (var rig in gameScene?.GetAll<CameraRig>() ?? []) rig.Enabled = false;
        return Task.CompletedTask;
    }

    static void SetLoading(bool isLoading)
    {
        PerformanceManager.IsLoadingMode = isLoading;
        CMSManager.Get<ScriptableToggle>("toggle_IsLoadingScene").SetState(isLoading);
    }

    static Task Unload()
    {
        gameScene?.Destroy();
        gameScene = null;
        return Task.CompletedTask;
    }

    static async Task Load() => gameScene = await GameScenes.Build(CurrentGameSceneAddress);

    static Task Activate()
    {
        World.Add(gameScene!);
        return Task.CompletedTask;
    }

    /// <summary>In the background: nobody would see a long frame behind the cover, but music would stumble.</summary>
    static Task CleanupMemory()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        return Task.CompletedTask;
    }

    static void Remember(string address)
    {
        if (!IsRemembered(address) || previousScenes is [.., var last] && last == address) return;
        previousScenes.Add(address);
        if (previousScenes.Count > _SCENE_BUFFER_LENGTH) previousScenes.RemoveAt(0);
    }

    static bool IsRemembered(string address) => address is MAP_SCENE or STOCKING_SCREEN_SCENE or CUSTOMIZATION_SCREEN_SCENE;
}
