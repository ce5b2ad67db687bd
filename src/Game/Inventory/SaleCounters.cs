using Framework;

namespace Game;

/// <summary>The run's counters of books sold and money earned, which content and dialogue scripts can read.</summary>
public static class SaleCounters
{
    extension(GameState)
    {
        public static string BooksSoldTotalName => "BookSoldTotal";
        public static string BooksSoldTodayName => "BooksSoldToday";
        public static string MoneyEarnedTotalName => "MoneyEarnedTotal";
        public static string MoneyEarnedTodayName => "MoneyEarnedToday";

        /// <summary>Resets today's sale counters. Called when a shop day begins.</summary>
        public static void OnLocationStarted()
        {
            GameState.SetInt(GameState.MoneyEarnedTodayName, 0);
            GameState.SetInt(GameState.BooksSoldTodayName, 0);
        }

        /// <summary>Counts one sold book and its price, rounded half to even, for today and for the whole run.</summary>
        public static void OnSale(float moneyPerBook)
        {
            GameState.AddToInt(GameState.BooksSoldTodayName, 1);
            GameState.AddToInt(GameState.BooksSoldTotalName, 1);

            int money = (int)MathF.Round(moneyPerBook);
            GameState.AddToInt(GameState.MoneyEarnedTodayName, money);
            GameState.AddToInt(GameState.MoneyEarnedTotalName, money);
        }
    }
}
