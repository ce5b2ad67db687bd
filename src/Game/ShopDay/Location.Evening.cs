using System.Collections;
using Framework;

namespace Game;

// The evening, which begins when the last visitor has gone. The run is saved in it, and a player who leaves the game
// comes back to it.
public sealed partial class Location
{
    /// <summary>
    /// The phase with which a day at <see cref="Template"/> begins. For a player who comes back to its evening that is a
    /// later one than the first.
    /// </summary>
    public static LocationStateType FirstPhase => Template is { } here ? GetFirstPhase(here) : default;

    /// <summary>The time of day, from 0 to 1, with which a day at <see cref="Template"/> begins.</summary>
    public static float FirstTime => IsNewDay ? 0 : EveningTime;

    /// <summary>Whether a day at <see cref="Template"/> begins with the doors open, for the player to close them.</summary>
    public static bool BeginsWithOpenDoors =>
        FirstPhase is LocationStateType.BeforeClosingPhase or LocationStateType.ClosingPhase;

    /// <summary>
    /// Whether the run can be saved now, to go on with this evening. In the middle of a dialogue it cannot, because what
    /// the dialogue gives would be given a second time.
    /// </summary>
    public bool CanBeSaved => IsTradeOver && !DialogManager.IsDialogRunning;

    static bool IsNewDay => FirstPhase == default;

    /// <summary>
    /// Returns the phase with which a day at a place begins. If the place of a saved evening no longer exists, the
    /// evening goes on wherever the shop is.
    /// </summary>
    static LocationStateType GetFirstPhase(LocationTemplate place)
    {
        var visited = DayData.Today.LocationsVisited;
        return visited.Count == 0 || visited.Contains(place) ? DayData.Today.eveningPhase : default;
    }

    /// <summary>Waits until the player can see the evening, and hands them the doors that were waiting.</summary>
    IEnumerator ReturnToEvening()
    {
        while (!SceneLoader.IsReady) yield return null;
        if (currentState is LocationStateType.ClosingPhase) BookShop.Instance?.EnableBookshopInteraction();
    }

    /// <summary>
    /// Lets the run go on with the present phase from now on. It is saved after the last visitor, and again before
    /// anybody speaks in the evening.
    /// </summary>
    void KeepEvening()
    {
        DayData.Today.eveningPhase = currentState;
        GameSave.Instance!.startScene = SceneLoader.CurrentGameSceneAddress;

        bool isSaved = currentState is LocationStateType.BeforeClosingPhase or LocationStateType.BeforeOutroPhase;
        if (isSaved) _ = GameSave.Instance.StageAndSaveAllLoadedInstances();
    }

    /// <summary>Stops what is played when the player leaves the game, so that it is played when they come back.</summary>
    void StopEvening()
    {
        if (Current == this && CanBeSaved) StopCoroutines();
    }
}
