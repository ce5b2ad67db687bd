using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>The scene behind the main menu: a place at dusk, on the date of the run played last.</summary>
/// <param name="place">Address of the place's own scene.</param>
sealed class MainMenuScene(string place) : PlaceScene(
    SceneLoader.MAIN_MENU_SCENE, UIManager.GetScreen<MainMenuUI>(), place,
    shotName: "menu", music: "music_Menu")
{
    const float DuskTime = 0.82f;           // normalized time of day at which the sky is at its deepest orange

    protected override Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(DuskTime);
        Add(new Nightfall());
        Add(new ScreenPreparation());
        Add(new SlottedItems("wagon-paint", WeatherManager.todaysLightGradients!.GetMoodAt(DuskTime)));

        // A new run leaves the main menu before it is seen, so it needs no diorama.
        return SaveInitialization.reloadedFromFreshSave ? Task.CompletedTask : base.BuildPlace();
    }

    /// <summary>
    /// Begins to prepare the settings, and the journal of the run played last, as soon as the menu can be used.
    /// </summary>
    sealed class ScreenPreparation : Component
    {
        protected override void OnStarted() => StartCoroutine(Prepare());

        static IEnumerator Prepare()
        {
            while (!SceneLoader.IsReady) yield return null;
            _ = UIManager.GetScreen<SettingsScreen>().Prepare();
            UIManager.GetScreen<JournalUIManager>().PrepareAhead();
        }
    }

    /// <summary>Slowly advances the time of day towards the evening for as long as its scene exists.</summary>
    sealed class Nightfall : Component
    {
        const float EveningTime = 0.86f;
        const float SecondsPerDay = 600;

        protected override void OnStarted() =>
            GameWorldTimeManager.SetWorldTimeSmoothDurationBased(EveningTime, SecondsPerDay);

        protected override void OnDestroyed() => GameWorldTimeManager.StopBlend();
    }
}
