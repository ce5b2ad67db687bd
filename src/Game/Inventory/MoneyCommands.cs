using Engine;
using Framework;

namespace Game;

/// <summary>Dialogue commands and functions about the player's money, and what sales have brought.</summary>
public static class MoneyCommands
{
    [DialogueFunction]
    public static int GetMoney() => Inventory.Instance.money;

    [DialogueFunction]
    public static int GetMoneyTotal() => GameState.GetInt(GameState.MoneyEarnedTotalName);

    [DialogueFunction]
    public static int GetMoneyToday() => GameState.GetInt(GameState.MoneyEarnedTodayName);

    [DialogueFunction]
    public static int GetBooksSoldTotal() => GameState.GetInt(GameState.BooksSoldTotalName);

    [DialogueFunction]
    public static int GetBooksSoldToday() => GameState.GetInt(GameState.BooksSoldTodayName);

    [DialogueCommand]
    public static void AddMoney(int amount)
    {
        Inventory.Instance.money.Add(amount);
        UISounds.Play("sound_Coin");
    }

    /// <summary>Takes money from the player, who may end up in debt.</summary>
    [DialogueCommand]
    public static void SubMoney(int amount) => AddMoney(-amount);
}
