using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>How one day ends and the next begins, and what is counted in between.</summary>
public sealed partial class GameState
{
    public const string BooksSoldTotalName = "BookSoldTotal", BooksSoldTodayName = "BooksSoldToday",
        MoneyEarnedTotalName = "MoneyEarnedTotal", MoneyEarnedTodayName = "MoneyEarnedToday";

    const int BeforeEverythingElse = 10;

    /// <summary>The next change of scene takes a night.</summary>
    public static void QueueFinishDayUpdate()
    {
        OnLocationLoadingStateChanged -= FinishDayOnTheWay;
        OnLocationLoadingStateChanged += FinishDayOnTheWay;
    }

    public static Task FinishDay() => SetDateTo(new(Date.Today.TotalDays + 1));

    /// <summary>What fails on the way is logged, and the rest goes on: the new day has to be saved.</summary>
    public static Task SetDateTo(Date date)
    {
        CurrentSingletonDate.SetDate(date);
        DirtyTrackedValue.RefreshAll();
        return GameSave.Instance!.StageAndSaveAllLoadedInstances();
    }

    /// <summary>A day at a place begins.</summary>
    public static void OnLocationStarted()
    {
        SetInt(MoneyEarnedTodayName, 0);
        SetInt(BooksSoldTodayName, 0);
    }

    /// <summary>A book was sold.</summary>
    public static void OnSale(float moneyPerBook)
    {
        AddToInt(BooksSoldTodayName, 1);
        AddToInt(BooksSoldTotalName, 1);
        int money = (int)MathF.Round(moneyPerBook);
        AddToInt(MoneyEarnedTodayName, money);
        AddToInt(MoneyEarnedTotalName, money);
    }

    static void FinishDayOnTheWay(SceneLoadingState state)
    {
        if (state != SceneLoadingState.BeforeLoadingScene) return;
        OnLocationLoadingStateChanged -= FinishDayOnTheWay;
        AddAwaitedOperation(BeforeEverythingElse, FinishDay);
    }
}
