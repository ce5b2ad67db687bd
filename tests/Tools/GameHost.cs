using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>
/// The real game from its start on, with a folder of its own for the player's files. It plays without a window, or in one that
/// nobody sees: <c>using var game = new GameHost(); game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");</c>
/// </summary>
public sealed class GameHost : IDisposable
{
    const float FrameSeconds = 1 / 60f;
    static readonly TimeSpan patience = TimeSpan.FromSeconds(60);

    readonly SynchronizationContext? outer = SynchronizationContext.Current;
    readonly bool ownsFolder;

    /// <param name="folder">The files of an earlier game.</param>
    /// <param name="system">The language of the player's system, which new players read.</param>
    public GameHost(string? folder = null, string system = "en")
    {
        ownsFolder = folder is null;
        Folder = folder ?? Directory.CreateTempSubdirectory("wrenfold").FullName;
        StaticState.Reset();
        CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(system);
        DataFolder.Use(Folder);
        InputPlayer.Load("content/input/actions.json");
        MainThread.Install();
        _ = GameInitializerManaged.Start();
    }

    public string Folder { get; }

    /// <summary>Opens the hidden window in which all further games of this program are drawn.</summary>
    public static void OpenWindow(int width = 1280, int height = 720) => Window.Open("Wrenfold", width, height, hidden: true);

    public GameHost Play(float seconds)
    {
        for (double end = Clock.UnscaledTime + seconds; Clock.UnscaledTime < end;) Frame.Step(FrameSeconds);
        return this;
    }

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

    public GameHost UntilIn(string scene) => Until(() => GameInitializerManaged.initialized && !GameResetter.isReloading && !SceneLoader.isLoadingScene && SceneLoader.IsCurrentScene(scene));

    /// <summary>The first T of that name that can be seen.</summary>
    public static T Find<T>(string name) where T : SceneObject =>
        World.GetAll<T>(activeOnly: true).Find(one => one.Name == name) ?? throw new InvalidOperationException($"there is no {typeof(T).Name} '{name}' to be seen");

    /// <summary>Moves the mouse to a part of the interface and presses its button. What lies in front gets the click.</summary>
    public GameHost Click(string name)
    {
        Hover(name);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        return Play(FrameSeconds);
    }

    /// <summary>Waits, as a player would, until the thing stands still.</summary>
    public GameHost Hover(string name)
    {
        var target = Find<UIObject>(name);
        Vector2 place;
        do
        {
            place = Place();
            Play(FrameSeconds);
        }
        while (place != Place());
        SimulatedInput.MoveMouseTo(place);
        return Play(2 * FrameSeconds);          // it is noticed in the first frame, and shows in the second

        Vector2 Place() => target.Canvas!.CanvasToScreen(target.LocalToCanvas(target.Rectangle.Centre));
    }

    /// <summary>Presses a button of a gamepad and lets it go again.</summary>
    public GameHost Press(SimulatedGamepad gamepad, GamepadElement button)
    {
        gamepad.Press(button);
        Play(0.05f);
        gamepad.Release(button);
        return Play(0.05f);
    }

    public GameHost Press(Key key)
    {
        SimulatedInput.Press(key);
        Play(0.05f);
        SimulatedInput.Release(key);
        return Play(0.05f);
    }

    /// <summary>What a player would see now.</summary>
    public SKBitmap TakeScreenshot()
    {
        SKBitmap? picture = null;
        Take();
        Frame.Step(FrameSeconds);
        return picture!;

        async void Take()
        {
            await new EndOfFrame();
            picture = RenderTarget.Window.ReadPixels();
        }
    }

    public void Dispose()
    {
        GameInitializerManaged.End();
        World.Clear();
        StaticState.ResetCarriedOver();
        MainThread.Install();               // a game that ends in the middle of its start must not go on in the next one
        SynchronizationContext.SetSynchronizationContext(outer);
        if (ownsFolder) Directory.Delete(Folder, recursive: true);
    }
}
