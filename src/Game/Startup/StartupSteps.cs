using Engine;
using static Game.InitializationStep;

namespace Game;

/// <summary>Everything between the first frame and the first scene. What a step needs stands above it.</summary>
static class StartupSteps
{
    public static InitializationStep All => Sequential("init_Android",
        new("LogReceiver", LogReceiver.Start),
        new("SleepTimeoutInitializer", static () => Device.KeepAwake(true)),
        new("InitFileSystem", DataFolder.Claim),
        new("InitInputMapping", ControllerManager.Setup),
        Parallel("Game",
            new("LogoReel", LogoReel.Show),
            Sequential("Services",
                Parallel("Files",                                       // on workers: the first frame comes meanwhile
                    new("BuildCMSDatabase", CMSManager.BuildCMSTree),
                    new("DialogueScripts", DialogueScripts.InitAsync),
                    new("SaveManager", SaveManager.LoadAllSaves),
                    new("Workshop", Workshop.Open)),
                Parallel("Player",
                    Sequential("Run",
                        new("GameAccount", GameAccount.SignIn),
                        new("SaveInitialization", SaveInitialization.InitAsync)),
                    Sequential("Settings",
                        new("SettingsManager", SettingsManager.InitAsync),
                        new("LocalizationManager", LocalizationManager.InitAsync))),
                new("WindowSigns", ShowWindowSigns),
                new("SetupCMSDatabaseCallbacks", CMSManager.SetupCMSAtoms),
                new("ShaderManager", ShaderManager.InitAsync),
                new("ColorManager", ColorManager.InitAsync),
                new("WeatherManager", WeatherManager.InitAsync),
                new("SceneLoader", SceneLoader.LoadUIScene),
                new("GameSceneInitializer", GameSceneInitializer.InitAsync))),
        new("UncoverGame", LogoReel.Uncover));

    static void ShowWindowSigns()
    {
        Window.SetIcon("wren");
        Cursor.SetPicture("kit/cursor", tip: new(5, 4));
    }
}
