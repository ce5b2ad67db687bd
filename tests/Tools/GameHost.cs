using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using Framework;
using SkiaSharp;

namespace Game.Tests;

/// <summary>The ways in which a game can end. A killed one has no chance to save.</summary>
public enum GameEnding { Killed, WindowClosed, LeftForMenu }

/// <summary>
/// Runs the real game in a test, from start-up on, with its own data folder and simulated input. It runs without a
/// window or in a hidden one:
/// <c>using var game = new GameHost(); game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");</c>
/// </summary>
public sealed class GameHost : IDisposable
{
    static readonly TimeSpan timeout = TimeSpan.FromSeconds(60);

    /// <summary>The most that one frame counts towards the timeout. Only a suspended process takes longer.</summary>
    static readonly TimeSpan longestFrame = TimeSpan.FromSeconds(1);

    readonly SynchronizationContext? previousContext = SynchronizationContext.Current;
    readonly Vector2 previousWindowSize = Screen.Size;
    readonly CultureInfo systemLanguage;
    readonly bool ownsFolder;
    SynchronizationContext? gameContext, contextOfTest;
    DialogManager? silenced;                    // of the start whose dialogues have been cancelled

    /// <param name="folder">The data folder of an earlier game. By default a temporary one is created.</param>
    /// <param name="systemLanguage">The operating system's language, which a new player gets.</param>
    public GameHost(string? folder = null, string systemLanguage = "en")
    {
        ownsFolder = folder is null;
        Folder = folder ?? Directory.CreateTempSubdirectory("wrenfold").FullName;
        this.systemLanguage = CultureInfo.GetCultureInfo(systemLanguage);
        Launch();
    }

    /// <summary>Raised before every frame that the host steps.</summary>
    public event Action? OnFrameStarting;

    /// <summary>Raised after every frame that the host steps.</summary>
    public event Action? OnFrame;

    public string Folder { get; }

    /// <summary>The unscaled time that every frame takes.</summary>
    public float FrameSeconds { get; set; } = 1 / 60f;

    /// <summary>
    /// Whether a new run begins at the doors of its first place, as it does for a player. By default it begins on the
    /// map, from where every scene can be reached.
    /// </summary>
    public bool BeginsAtFirstPlace { get; init; }

    /// <summary>Whether the people of the story come and speak. By default the days are quiet.</summary>
    public bool HasStory { get; init; }

    /// <summary>
    /// Records the state with which every game of this process begins. Call once, before the first game.
    /// </summary>
    public static void RecordInitialState()
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;     // as the game's own Program does
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.GetCultureInfo("en");
        GameDefinition.Current = new Wrenfold();
        StaticState.RecordInitialValues(typeof(World).Assembly);
        StaticState.RecordInitialValues(typeof(GameDefinition).Assembly);
        StaticState.RecordInitialValues(typeof(Wrenfold).Assembly);
    }

    /// <summary>Opens a hidden window, in which all later games of this process are drawn.</summary>
    public static void OpenWindow(int width = 1280, int height = 720) =>
        Window.Open("Wrenfold", width, height, hidden: true);

    /// <summary>
    /// Makes the calling thread the game's main thread. Tests that share a game need it, because they may run on
    /// another thread than the one that started the game. Call <see cref="Detach"/> at the end of the test.
    /// </summary>
    public void Attach()
    {
        contextOfTest = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(gameContext);
    }

    /// <summary>Ends what <see cref="Attach"/> has begun.</summary>
    public void Detach() => SynchronizationContext.SetSynchronizationContext(contextOfTest);

    /// <summary>Steps frames until the given unscaled time has passed.</summary>
    public GameHost Play(float seconds)
    {
        double end = Clock.UnscaledTime + seconds;
        while (Clock.UnscaledTime < end) Step();
        return this;
    }

    /// <summary>Steps frames until a condition holds. Throws after a minute of real time.</summary>
    public GameHost Until(Func<bool> condition)
    {
        var waited = TimeSpan.Zero;
        while (!condition())
        {
            if (waited > timeout) throw new TimeoutException("the condition never held");

            long start = Stopwatch.GetTimestamp();
            if (GameInitializerManaged.initializing) Thread.Sleep(1);       // the processor is the workers' meanwhile
            Step();
            var frame = Stopwatch.GetElapsedTime(start);
            waited += frame < longestFrame ? frame : longestFrame;
        }
        return this;
    }

    /// <summary>
    /// Steps frames until the given scene has finished loading. Throws at once if the game could not start.
    /// </summary>
    public GameHost UntilIn(string scene) => Until(() =>
    {
        if (InitializationStep.FailedStep is not null)
        {
            string[] log = LogReceiver.GetLog().Split('\n');
            throw new InvalidOperationException($"the game cannot start: {Array.Find(log, IsError)}");
        }

        return GameInitializerManaged.initialized
            && !GameResetter.isReloading
            && !SceneLoader.isLoadingScene
            && SceneLoader.IsCurrentScene(scene);
    });

    /// <summary>
    /// Confirms what is announced, and loads a scene directly, whatever the player could reach from the present one.
    /// </summary>
    public GameHost GoTo(string scene)
    {
        ConfirmPopUps();
        _ = SceneLoader.LoadScene(scene);
        return UntilIn(scene);
    }

    /// <summary>
    /// Ends the game at this very moment, starts it again on the same data, and waits for the main menu.
    /// </summary>
    public GameHost Restart(GameEnding ending)
    {
        if (ending is GameEnding.LeftForMenu)
        {
            GameInitializerManaged.SaveAndReset();
            return Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
        }

        if (ending is GameEnding.WindowClosed)
        {
            GameInitializerManaged.SaveAndQuit();
            Until(static () => !GameInitializerManaged.savingToQuitOrReset);
        }

        ShutDown();
        Launch();
        return UntilIn(SceneLoader.MAIN_MENU_SCENE);
    }

    /// <summary>Steps frames until the running shop day has reached a phase.</summary>
    public GameHost UntilPhase(LocationStateType phase) => Until(() => Location.Current?.currentState >= phase);

    /// <summary>Waits for the doors of the shop, and opens both with the mouse.</summary>
    public GameHost OpenShop() => UntilPhase(LocationStateType.OpeningPhase).Click("Open_left").Click("Open_right");

    /// <summary>Waits until the doors want closing, closes both with the mouse, and waits for the day's sums.</summary>
    public GameHost CloseShop()
    {
        var isOpen = CMSManager.Get<ScriptableToggle>("toggle_BookshopOpen");
        UntilPhase(LocationStateType.ClosingPhase).Until(() => !isOpen.on);
        return Click("Close_left").Click("Close_right").UntilPhase(LocationStateType.OutroPhase);
    }

    /// <summary>
    /// Skips the counting of the day's sums, turns their page, waits for the next morning's map, and confirms what is
    /// announced there.
    /// </summary>
    public GameHost TurnPage() =>
        Click("Day_Turn_Page").Click("Day_Turn_Page").UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();

    /// <summary>Confirms all pop-ups that announce what the player has gained, until none is left.</summary>
    public GameHost ConfirmPopUps()
    {
        if (PopUpDisplayManager.YieldCompleteQueue().IsDone) return this;

        while (!PopUpDisplayManager.YieldCompleteQueue().IsDone)
        {
            foreach (var popUp in World.GetAll<IPopUpDisplay>(activeOnly: true)) popUp.Confirm();
            Play(FrameSeconds);
        }
        return Play(0.3f);                      // the last one fades out
    }

    /// <summary>Returns the first active scene object of the given type and name. Throws if there is none.</summary>
    public static T Find<T>(string name) where T : SceneObject =>
        World.GetAll<T>(activeOnly: true).Find(found => found.Name == name)
        ?? throw new PlayerFailedException($"there is no active {typeof(T).Name} '{name}'");

    /// <summary>Clicks where the named UI element is. Anything in front of it gets the click.</summary>
    public GameHost Click(string name)
    {
        Hover(name);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        return Play(FrameSeconds);
    }

    /// <summary>Moves the mouse to a point in window pixels, and clicks there.</summary>
    public GameHost Click(Vector2 position, PointerButton button = PointerButton.Left)
    {
        SimulatedInput.MoveMouseTo(position);
        Play(2 * FrameSeconds);
        SimulatedInput.Press(button);
        Play(0.05f);
        SimulatedInput.Release(button);
        return Play(0.05f);
    }

    /// <summary>Waits until the named UI element has stopped moving, then moves the mouse onto it.</summary>
    public GameHost Hover(string name)
    {
        SimulatedInput.MoveMouseTo(WaitForRestingCentre(Find<UIObject>(name)));
        return Play(2 * FrameSeconds);          // the hover is detected in one frame and shown in the next
    }

    /// <summary>Taps with a finger where the named UI element is, once it has stopped moving.</summary>
    public GameHost Tap(string name) => Tap(WaitForRestingCentre(Find<UIObject>(name)));

    /// <summary>Taps with a finger on a point in window pixels, or rests there for longer.</summary>
    public GameHost Tap(Vector2 position, float seconds = 0.05f)
    {
        // The system reports the first finger as a mouse as well.
        SimulatedInput.Touch(0, position, TouchPhase.Began);
        SimulatedInput.MoveMouseTo(position);
        SimulatedInput.Press(PointerButton.Left);
        Play(seconds);

        SimulatedInput.Touch(0, position, TouchPhase.Ended);
        SimulatedInput.Release(PointerButton.Left);
        return Play(0.05f);
    }

    /// <summary>Steps frames until a UI element has stopped moving, and returns its centre in pixels.</summary>
    public Vector2 WaitForRestingCentre(UIObject target)
    {
        Vector2 position;
        do
        {
            position = GetCentre();
            Play(FrameSeconds);
        }
        while (position != GetCentre());
        return position;

        Vector2 GetCentre() => target.Canvas!.CanvasToScreen(target.LocalToCanvas(target.Rectangle.Centre));
    }

    /// <summary>Presses and releases a gamepad button.</summary>
    public GameHost Press(SimulatedGamepad gamepad, GamepadElement button)
    {
        gamepad.Press(button);
        Play(0.05f);
        gamepad.Release(button);
        return Play(0.05f);
    }

    /// <summary>
    /// Pushes the gamepad's stick until its cursor has found an object of a shop day. Throws if it never does.
    /// </summary>
    public GameHost PointAt(SimulatedGamepad gamepad, NavigatableElement target)
    {
        const float NearCentre = 0.02f;         // in screen heights
        double giveUpAt = Clock.UnscaledTime + 10;
        for (var way = GetWay(); !target.Selected || way.Length() > NearCentre; way = GetWay())
        {
            if (Clock.UnscaledTime > giveUpAt) throw new TimeoutException($"cannot point at {target.Object.Name}");

            SetStick(Vector2.Normalize(way) * Math.Clamp(way.Length() * 5, 0.3f, 1));
            Step();
        }

        SetStick(Vector2.Zero);
        return Play(2 * FrameSeconds);

        Vector2 GetWay()
        {
            var cursor = LocationControllerCursor.Instance!.GetViewportBounds().Centre;
            return (target.GetViewportRect().Centre - cursor) * Screen.Size / Screen.Size.Y;
        }

        void SetStick(Vector2 direction)
        {
            gamepad.SetAxis(GamepadElement.LeftStickX, direction.X);
            gamepad.SetAxis(GamepadElement.LeftStickY, direction.Y);
        }
    }

    public GameHost Press(Key key)
    {
        SimulatedInput.Press(key);
        Play(0.05f);
        SimulatedInput.Release(key);
        return Play(0.05f);
    }

    /// <summary>Presses a key while another one, such as Ctrl, is held.</summary>
    public GameHost Press(Key held, Key key)
    {
        SimulatedInput.Press(held);
        Press(key);
        SimulatedInput.Release(held);
        return this;
    }

    /// <summary>Draws one frame and returns its pixels.</summary>
    public SKBitmap TakeScreenshot()
    {
        SKBitmap? picture = null;
        Take();
        Step();
        return picture!;

        async void Take()
        {
            await new EndOfFrame();
            picture = RenderTarget.Window.ReadPixels();
        }
    }

    public void Dispose()
    {
        ShutDown();
        if (!Window.IsOpen) SimulatedInput.ResizeWindow(previousWindowSize);
        MainThread.Install();               // drops continuations that would otherwise resume in the next test
        SynchronizationContext.SetSynchronizationContext(previousContext);
        if (ownsFolder) Directory.Delete(Folder, recursive: true);
    }

    static void ShutDown()
    {
        GameInitializerManaged.End();
        World.Clear();
        StaticState.ResetCarriedOver();
    }

    static bool IsError(string line) => line.StartsWith("Error: ", StringComparison.Ordinal);

    void Launch()
    {
        StaticState.Reset();
        CultureInfo.CurrentUICulture = systemLanguage;
        DataFolder.Use(Folder);
        InputPlayer.Load("content/input/actions.json");
        MainThread.Install();
        _ = GameInitializerManaged.Start();
    }

    void Step()
    {
        bool isNewRun = GameSave.Instance is { lastEdited: 0 };
        if (isNewRun && !BeginsAtFirstPlace) GameSave.Instance!.startScene = SceneLoader.MAP_SCENE;

        if (!HasStory && DialogManager.Instance != silenced)
        {
            TestCrowd.CancelDialogues();
            silenced = DialogManager.Instance;
        }

        OnFrameStarting?.Invoke();
        Frame.Step(FrameSeconds);
        gameContext = SynchronizationContext.Current;
        OnFrame?.Invoke();
    }
}
