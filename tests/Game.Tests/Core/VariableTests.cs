using Framework;
using Xunit;

namespace Game.Tests;

public class VariableTests : GameTest
{
    [Fact]
    public void A_flag_is_the_day_it_was_set()
    {
        int changes = 0;
        GameState.SubscribeAction("Met_Pim", () => changes++);
        GameState.SetBool("Met_Pim", true);
        GameState.SetBool("Met_Pim", true);
        Assert.Equal((28, true, 1), (GameState.GetInt("Met_Pim"), GameState.GetBool("Met_Pim"), changes));
        Date.Today.AdvanceByOne();
        GameState.SetBool("Met_Pim", true);
        Assert.Equal((29, 2), (GameState.GetInt("Met_Pim"), changes));
        GameState.SetBool("Met_Pim", false);
        Assert.False(GameState.GetBool("Met_Pim", fallback: true));
    }

    [Fact]
    public void Subscribers_are_called_newest_first_on_a_change_and_again_for_a_new_run()
    {
        var calls = new List<string>();
        GameState.SubscribeAction("$DogName", () => calls.Add("old"));
        GameState.SubscribeAction("$DogName", () => throw new InvalidOperationException("on purpose"));
        GameState.SubscribeAction("$DogName", () => calls.Add("new"));
        Assert.Contains("$DogName", CaptureLog(() => GameState.SetString("$DogName", "Dog_Comma")));
        Assert.Equal(["new", "old"], calls);
        GameSave.Instance = new();
        CaptureLog(() => Assert.Equal("", GameState.GetString("$DogName")));
        Assert.Equal(4, calls.Count);
    }

    [Fact]
    public void Sales_count_for_the_day_and_for_the_run_rounded_half_to_even()
    {
        GameState.OnSale(2.5f);
        GameState.OnLocationStarted();
        GameState.OnSale(3.5f);
        string[] keys = ["BooksSoldToday", "BookSoldTotal", "MoneyEarnedToday", "MoneyEarnedTotal"];
        Assert.Equal([1, 2, 4, 6], keys.Select(static key => GameState.GetInt(key)));
    }

    [Fact]
    public void One_name_for_a_number_and_a_text_is_a_warning()
    {
        GameState.SetInt("Pears", 3);
        string log = CaptureLog(() => GameState.SetString("Pears", "three"));
        Assert.Contains("The key Pears is stored in the String and the Int Dictionary", log);
    }
}
