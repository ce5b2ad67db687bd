using Engine;
using static Game.SceneLoader;

namespace Game;

// The day change, and the counters of books sold and money earned.
public sealed partial class GameState
{
    public const string BooksSoldTotalName = "BookSoldTotal";
    public const string BooksSoldTodayName = "BooksSoldToday";
    public const string MoneyEarnedTotalName = "MoneyEarnedTotal";
    public const string MoneyEarnedTodayName = "MoneyEarnedToday";

    /// <summary>Priority of the day change among the scene loader's operations: ahead of the usual 0.</summary>
    const int DayChangePriority = 10;

    /// <summary>Whether a shop day has finished, but the date has not been advanced yet.</summary>
    public static bool IsDayChangeQueued { get; private set; }

    /// <summary>Makes the next scene change advance the date by one day and save the run.</summary>
    public static void QueueFinishDayUpdate()
    {
        IsDayChangeQueued = true;
        OnLocationLoadingStateChanged -= FinishDayWhileLoading;
        OnLocationLoadingStateChanged += FinishDayWhileLoading;
    }

    /// <summary>Advances the date by one day and saves the run. This uses up a queued day change.</summary>
    public static Task FinishDay()
    {
        IsDayChangeQueued = false;
        OnLocationLoadingStateChanged -= FinishDayWhileLoading;
        return SetDateTo(new(Date.Today.TotalDays + 1));
    }

    /// <summary>
    /// Closes today's statistics, sets the current date and saves the run. A listener that fails is logged and does not
    /// stop the save.
    /// </summary>
    public static Task SetDateTo(Date date)
    {
        DayData.Today.Day = new(Date.Today);
        DayData.QueueNew(date);

        CurrentSingletonDate.SetDate(date);
        DirtyTrackedValue.RefreshAll();
        Log.Guard(ShopSystemData.Instance, static shops => shops.UpdateDay());
        NewspaperUIManager.RequestUpdate();
        return GameSave.Instance!.StageAndSaveAllLoadedInstances();
    }

    /// <summary>Resets today's sale counters. Called when a shop day begins.</summary>
    public static void OnLocationStarted()
    {
        SetInt(MoneyEarnedTodayName, 0);
        SetInt(BooksSoldTodayName, 0);
    }

    /// <summary>Counts one sold book and its price, rounded half to even, for today and for the whole run.</summary>
    public static void OnSale(float moneyPerBook)
    {
        AddToInt(BooksSoldTodayName, 1);
        AddToInt(BooksSoldTotalName, 1);

        int money = (int)MathF.Round(moneyPerBook);
        AddToInt(MoneyEarnedTodayName, money);
        AddToInt(MoneyEarnedTotalName, money);
    }

    static void CountSale(Genre genre) => OnSale(Inventory.MoneyPerBook.GetValue());

    static void FinishDayWhileLoading(SceneLoadingState state)
    {
        if (state is SceneLoadingState.BeforeLoadingScene) AddAwaitedOperation(DayChangePriority, FinishDay);
    }
}
