/*
 * Describes the start of the game as nested groups of named steps, which are built here but run by
 * whoever takes the tree. A sequential group passes from one child to the next, so a step can rely
 * on what earlier ones have set up; children of a parallel group must not rely on each other. The
 * logo reel runs beside the services, and the logos fade only after both are done. The steps hand
 * results on through static state, such as the loaded content and the current save, not through
 * return values.
 */
using Engine;
using Framework;
using static Framework.InitializationStep;

namespace Game;

/// <summary>The tree of start-up steps, from the first frame to the first scene, in dependency order.</summary>
static class StartupSteps
{
    /// <summary>
    /// The order carries dependencies that the compiler can't check. SaveInitialization looks
    /// through the saves that SaveManager has loaded and, if none can be played, takes a template
    /// from the content database, so it must follow the whole "Files" group. It may also choose the
    /// main menu as start scene, so it must precede GameSceneInitializer. PreloadSounds discards
    /// its task, so the tree neither waits for the clips nor notices if loading them fails.
    /// </summary>
    public static InitializationStep All => Sequential("init_Android",
        new("LogReceiver", LogReceiver.StartCapturing),
        new("SleepTimeoutInitializer", static () => Device.KeepAwake(true)),
        new("InitFileSystem", DataFolder.Lock),
        new("InitializationTimeoutBugreport", static () => InitializationTimeoutBugreport.Init()),
        new("InitInputMapping", ControllerManager.Setup),
        Parallel("Game",
            new("AwaitLogoReelFinished", LogoReel.Show),
            Sequential("Services",
                Parallel("Files",                                       // on worker threads, while frames run
                    Sequential("Settings",
                        new("BuildCMSDatabase", CMSManager.BuildCMSTree),
                        new("SettingsManager", SettingsManager.InitAsync),
                        new("LocalizationManager", LocalizationManager.InitAsync),
                        new("SaveSettings", SettingsManager.TrySave)),
                    Sequential("Saves",                                 // may wait for an answer, and so the language
                        new("GameAccount", GameAccount.SignIn),
                        new("SaveManager", SaveManager.LoadAllSaves)),
                    new("FileCheck", FileCheck.Run),
                    new("DialogueScripts", DialogueScripts.InitAsync),
                    new("ModelLibrary", ModelLibrary.LoadAsync)),
                new("ContentCheck", ContentCheck.Run),
                new("SaveInitialization", SaveInitialization.InitAsync),
                new("IconAndCursor", SetIconAndCursor),
                new("LoadBookProfileMaps", BookProfileMap.LoadBookProfileMaps),
                new("InitializeAchievementSystem", AchievementManager.Setup),       // effects of assets use it
                new("SetupCMSDatabaseCallbacks", CMSManager.SetupCMSAtoms),
                new("ShaderManager", ShaderManager.InitAsync),
                new("ColorManager", ColorManager.InitAsync),
                new("WeatherManager", WeatherManager.InitAsync),
                new("EmoteManager", EmoteManager.Init),
                new("ShopManager", ShopManager.InitAsync),
                new("SlotsInitialization", static () => Slots.Instance.PlaceSlots()),
                new("AchievementSystemPingProgress", AchievementManager.PingAllProgressAchievements),
                new("BrowsePathPool", BrowsePathPool.Setup),
                new("SceneLoader", SceneLoader.LoadUIScene),
                new("ObjectNames", ContentCheck.CheckObjectNames),
                new("TextChecks", TextChecks.Setup),
                new("ContentMistakesPanel", ContentMistakesPanel.ShowTolerated),
                new("GameSceneInitializer", GameSceneInitializer.InitAsync))),
        new("SetIsReadyToFadeOutLogos", LogoReel.FadeAway),
        new("PreloadSounds", static () => { _ = SoundLibrary.PreloadShortClips(); }));      // while the menu is used

    static void SetIconAndCursor()
    {
        Window.SetIcon("wren");
        // The hot spot is the point within the picture that counts as the pointer's position, so
        // it must be adjusted whenever the picture changes, or clicks land beside the visible tip.
        Cursor.SetImage("kit/cursor", hotSpot: new(5, 4));
    }
}
