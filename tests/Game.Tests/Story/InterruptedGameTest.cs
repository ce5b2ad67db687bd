namespace Game.Tests;

/// <summary>Base class of tests that end the real game at an odd moment and start it again on the same data.</summary>
public abstract class InterruptedGameTest : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;
    readonly bool hasStory;

    /// <param name="hasStory">Whether the people of the story come and speak.</param>
    protected InterruptedGameTest(bool hasStory)
    {
        this.hasStory = hasStory;
        Host = Launch();
    }

    /// <summary>The game that runs now. Every start makes a new one.</summary>
    protected GameHost Host { get; private set; }

    public void Dispose()
    {
        Host.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Ends the game in one of the ways in which a game can end, and returns to the main menu.</summary>
    /// <param name="ending">"killed", "window closed" or "left for the menu".</param>
    protected void End(string ending)
    {
        if (ending == "left for the menu")
        {
            GameInitializerManaged.SaveAndReset();
            Host.Until(static () => GameResetter.isReloading).UntilIn(SceneLoader.MAIN_MENU_SCENE);
            return;
        }

        if (ending == "window closed")
        {
            GameInitializerManaged.SaveAndQuit();
            Host.Until(static () => !GameInitializerManaged.savingToQuitOrReset);
        }
        Host.Dispose();
        Host = Launch();
    }

    GameHost Launch() => new GameHost(folder) { HasStory = hasStory }.UntilIn(SceneLoader.MAIN_MENU_SCENE);
}
