using Engine;
using Framework;
using static Framework.SceneLoader;

namespace Game;

/// <summary>The change from one day to the next, and the saves between two days.</summary>
public static class DayChange
{
    /// <summary>Priority of the day change among the scene loader's operations: ahead of the usual 0.</summary>
    const int Priority = 10;

    static bool isQueued;

    extension(GameState)
    {
        /// <summary>Whether a shop day has finished, but the date has not been advanced yet.</summary>
        public static bool IsDayChangeQueued => isQueued;

        /// <summary>Makes the next scene change advance the date by one day and save the run.</summary>
        public static void QueueFinishDayUpdate()
        {
            isQueued = true;
            OnLocationLoadingStateChanged -= FinishDayWhileLoading;
            OnLocationLoadingStateChanged += FinishDayWhileLoading;
        }

        /// <summary>Advances the date by one day and saves the run. This uses up a queued day change.</summary>
        public static Task FinishDay()
        {
            isQueued = false;
            OnLocationLoadingStateChanged -= FinishDayWhileLoading;
            return GameState.SetDateTo(new(Date.Today.TotalDays + 1));
        }

        /// <summary>
        /// Closes today's statistics, sets the current date and saves the run. A listener that fails is logged and does
        /// not stop the save.
        /// </summary>
        public static Task SetDateTo(Date date)
        {
            DayData.Today.Day = new(Date.Today);
            DayData.QueueNew(date);

            GameState.CurrentSingletonDate.SetDate(date);
            DirtyTrackedValue.RefreshAll();
            Log.Guard(ShopSystemData.Instance, static shops => shops.UpdateDay());
            NewspaperUIManager.RequestUpdate();
            return GameSave.Instance!.StageAndSaveAllLoadedInstances();
        }
    }

    extension(GameSave)
    {
        /// <summary>
        /// Saves the current run, unless the shop is open or somebody speaks there, a scene is loading or a step of the
        /// tutorial shows. After a day that has just finished, it saves the next morning.
        /// </summary>
        public static async Task TrySave()
        {
            bool canSave = (IsSavingScene || Location.Current is { CanBeSaved: true })
                && !isLoadingScene
                && !GameState.IsTutorialShowing;
            if (isQueued) await GameState.FinishDay();
            else if (canSave) await GameSave.Instance!.StageAndSaveAllLoadedInstances();
            else Log.Message("[GameSave] Did not save.");
        }
    }

    static void FinishDayWhileLoading(SceneLoadingState state)
    {
        if (state is SceneLoadingState.BeforeLoadingScene) AddAwaitedOperation(Priority, GameState.FinishDay);
    }
}
