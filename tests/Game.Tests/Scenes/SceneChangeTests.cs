/*
 * Drives SceneLoader in the real game and watches it from outside, through its state event, the
 * active screens and the text of labels. The constructor brings a fresh game to the main menu, and
 * each test starts changes with LoadScene, GameResetter or LoadPreviousScene and then advances
 * frames until a condition holds. LoadScene only begins a change, so nothing may be checked before
 * such a wait.
 */
using Engine;
using Framework;
using Xunit;
using static Framework.SceneLoader;

namespace Game.Tests;

/// <summary>
/// Tests scene changes in the real game: their order of states, the loading screen, the fallbacks and the history.
/// </summary>
public sealed class SceneChangeTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test, so neither the game nor the recorded order
    /// carries over.
    /// </summary>
    readonly GameHost game = new();
    readonly List<string> order = [];

    public SceneChangeTests() => game.UntilIn(MAIN_MENU_SCENE);
    public void Dispose() => game.Dispose();

    [Fact]
    public void A_scene_change_runs_its_states_in_order_and_waits_for_added_work()
    {
        OnLocationLoadingStateChanged += state =>
        {
            order.Add($"{(int)state}");
            // Only while the old scene is being unloaded is work added. The state itself has been
            // recorded by then, so 1024 stands before both results.
            if (state != SceneLoadingState.UnloadingScene) return;
            AddAwaitedOperation(0, Work("after"));
            AddAwaitedOperation(10, Work("before"));
        };
        _ = LoadScene(MAP_SCENE);
        _ = LoadScene(MAIN_MENU_SCENE);                     // dropped: a change is already running
        game.UntilIn(MAP_SCENE);
        // The work with the number 10 runs while the old scene exists and that with 0 once it is
        // gone, whatever the order of adding. State 1 follows only after both are done.
        Assert.Equal(
            "128, 256, 512, 1024, before: old scene, after: no scene, 1, 2, 4, 8, 16, 32, 64",
            string.Join(", ", order));
    }

    [Fact]
    public void The_old_screen_is_gone_before_the_loading_screen_fades_out()
    {
        // Null means that the fade never began, and the assertion fails on that too.
        bool? isLeft = null;
        OnLocationLoadingStateChanged += state =>
        {
            if (state is SceneLoadingState.FadeIn) isLeft = UIManager.GetScreen<MainMenuUI>().Active;
        };
        _ = LoadScene(MAP_SCENE);
        game.UntilIn(MAP_SCENE);
        Assert.False(isLeft);
        Assert.True(UIManager.GetScreen<MapUIManager>().Active);
    }

    [Fact]
    public void The_loading_screen_can_take_its_time_over_a_scene_that_is_ready()
    {
        var loadingScreen = UIManager.loadingScreen;
        loadingScreen.timeBeforeFadingOut = 1;
        loadingScreen.fadeOutDuration = 1;
        _ = LoadScene(MAP_SCENE);
        // The fade may start one second after the scene is ready. At 0.9 seconds the screen is
        // still opaque; at 1.5 it is about halfway through its fade, with a wide range to allow
        // for whole frames.
        game.Until(static () => LoadingState is SceneLoadingState.FadeIn).Play(0.9f);
        Assert.Equal(1, loadingScreen.Alpha);

        game.Play(0.6f);
        Assert.InRange(loadingScreen.Alpha, 0.1f, 0.9f);

        game.UntilIn(MAP_SCENE);
        Assert.False(loadingScreen.Active);
    }

    [Fact]
    public void A_restart_shows_the_same_loading_screen_text_throughout()
    {
        var lines = new HashSet<string>();
        GameResetter.ReloadGame(MAIN_MENU_SCENE);
        game.Until(() =>
        {
            // Several loading screens can be active during a restart. The one with the highest
            // order covers the others, so its text is what the player sees.
            var loadingScreen = World.GetAll<LoadingScreenView>(activeOnly: true)
                .MaxBy(static view => view.Canvas!.Order);
            if (loadingScreen is not null) lines.Add(loadingScreen.GetInChildren<Title>()!.ShownText);
            return !GameResetter.isReloading;
        });
        Assert.Single(lines);
    }

    [Fact]
    public void A_scene_that_cannot_be_built_falls_back_to_the_map_and_the_player_is_told_why()
    {
        _ = LoadScene("Nowhere");
        game.UntilIn(MAP_SCENE).Play(0.1f);
        Assert.NotNull(World.Find("Map"));
        Assert.Contains(World.GetAll<Label>(activeOnly: true),
            static label => label.ShownText.EndsWith("Nowhere: there is no scene 'Nowhere'", StringComparison.Ordinal));
    }

    [Fact]
    public void If_no_scene_at_all_can_be_loaded_the_player_is_told_and_does_not_wait_forever()
    {
        // With no content left, even the map that serves as fallback cannot be built.
        CMSManager.BuildCMSTree([]);
        _ = LoadScene("Harbour");
        game.Until(static () => Alert.IsOpen);
        Assert.NotNull(World.GetAll<Label>().FirstOrDefault(static label => label.ShownText.Contains("cannot go on")));
    }

    [Fact]
    public void Going_back_skips_places_and_ends_on_the_map()
    {
        foreach (string scene in (string[])[STOCKING_SCREEN_SCENE, "Harbour", MAP_SCENE])
        {
            _ = LoadScene(scene);
            game.UntilIn(scene);
        }
        // Harbour was visited between the two but is passed over, so the first step leads to the
        // stocking screen. The second has nothing earlier to return to and ends on the map.
        foreach (string scene in (string[])[STOCKING_SCREEN_SCENE, MAP_SCENE])
        {
            new LoadPreviousScene().Start(GameplayEffect.None);
            game.Until(static () => IsReady);
            Assert.Equal(scene, CurrentGameSceneAddress);
        }
    }

    [Fact]
    public void Nothing_keeps_a_scene_in_memory_after_it_has_been_left()
    {
        foreach (string address in (string[])[STOCKING_SCREEN_SCENE, "Harbour", CUSTOMIZATION_SCREEN_SCENE])
        {
            var scene = Visit(address);
            Visit(MAP_SCENE);
            game.Play(1);
            GC.Collect();
            Assert.False(scene.IsAlive, address);
        }

        // Returns only a weak reference, and as a separate function keeps the strong one out of
        // the locals of the test, which might otherwise hold the scene alive.
        WeakReference Visit(string address)
        {
            game.GoTo(address);
            return new(World.Get<SceneSound>());
        }
    }

    [Fact]
    public void A_finished_day_advances_the_date_once_and_saves_the_new_date()
    {
        int days = 0;
        Date.Today.AddListener(() => days++);
        GameState.QueueFinishDayUpdate();
        _ = LoadScene(MAP_SCENE);
        // The save is written some time after the scene is ready, so the test waits for the new
        // day to show up in the file.
        game.UntilIn(MAP_SCENE).Until(() => GetFile().Contains("\"day\": 1", StringComparison.Ordinal));
        _ = LoadScene(MAIN_MENU_SCENE);
        game.UntilIn(MAIN_MENU_SCENE);
        // The second scene change must not advance the date again: one change was counted in all.
        Assert.Equal((29, 1), (Date.Today.TotalDays, days));

        string GetFile()
        {
            // Until the first save there is no file, and the empty text keeps the wait going.
            string path = Path.Combine(game.Folder, GameSave.ToSaveFile(1));
            return File.Exists(path) ? File.ReadAllText(path) : "";
        }
    }

    /// <summary>
    /// Returns a function, so the work starts only when the loader calls it. The three frames make
    /// it slow enough that a loader that did not wait would record the next state first.
    /// </summary>
    Func<Task> Work(string what) => async () =>
    {
        await new Frames(3);
        order.Add($"{what}: {(World.Get<SceneSound>() is null ? "no scene" : "old scene")}");
    };
}
