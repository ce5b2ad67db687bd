using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that whatever a shop day measures waits for a player who reads.</summary>
public sealed class DayClockTests : VisitorDayTest
{
    static readonly int bellHash = "item_DeskBell".ToHash();

    [Fact]
    public void Reading_uses_up_neither_the_day_nor_what_runs_for_a_time_and_sells_nothing()
    {
        var bell = CMSManager.Get<EquipableItem>("item_DeskBell");
        bell.AddToOwnedSilent();
        bell.ForcePlaceAnywhereInShop();
        Arrive("MarketSquare");
        Host.OpenShop().Until(static () => Location.VisitorsInShopToday == 3);
        Step(1);
        Host.Press(Key.Digit1);

        DialogManager.StartDialog(CMSManager.Get<DialogSnippet>("snippet_Goose_Greet"));
        Host.Until(static () => UIManager.GetScreen<DialogBox>().IsAwaitingPlayer);
        var (bellTime, dayTime, light, money) = Measure();
        Assert.InRange(bellTime, 6, 8);

        Step(60);
        var (laterBellTime, laterDayTime, laterLight, laterMoney) = Measure();
        Assert.Equal(bellTime, laterBellTime, 0.1f);
        Assert.Equal(dayTime, laterDayTime, 0.1f);
        Assert.Equal(light, laterLight, 0.001f);
        Assert.Equal(money, laterMoney);

        DialogManager.Instance!.dialogueRunner.Stop();
        Step(8);
        Assert.Equal(ActivationState.Stopped, GetBellTimer().activationState);
        Assert.True(Inventory.Instance.money > money);
        Assert.Empty(Errors);
    }

    static (float BellTime, float DayTime, float Light, int Money) Measure() => (
        GetBellTimer().GetRemainingTime(),
        Location.Current!.locationTime.PassedSeconds,
        GameWorldTimeManager.CurrentTimeNormalized,
        Inventory.Instance.money);

    static GameplayEffectActivationEvent GetBellTimer()
    {
        Assert.True(GameplayEffectActivationHandler.TryGetGameplayEffectActivationEvent(bellHash, out var timer));
        return timer;
    }
}
