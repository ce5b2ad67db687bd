using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>What goes on beside the game from its start on.</summary>
public class WatcherTests
{
    [Fact]
    public void Content_knows_when_the_player_is_away()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Play(60);
        Assert.Equal((true, false), (Is("toggle_IsIdle"), Is("toggle_IsAway")));
        SimulatedInput.Press(Key.Enter);
        game.Play(0.1f);
        SimulatedInput.Release(Key.Enter);
        Assert.False(Is("toggle_IsIdle"));

        static bool Is(string toggle) => CMSManager.Get<ScriptableToggle>(toggle).on;
    }

    [Fact]
    public void Reports_have_the_latest_lines_and_where_errors_came_from()
    {
        LogReceiver.Receive(LogLevel.Message, new('x', 400_001));
        LogReceiver.Receive(LogLevel.Warning, "the last line before it is too long");
        LogReceiver.Receive(LogLevel.Error, "no pears");
        Assert.StartsWith("Warning: the last line before it is too long\nError: no pears\nTrace: ", LogReceiver.GetLog(), StringComparison.Ordinal);
        Assert.Contains(nameof(Reports_have_the_latest_lines_and_where_errors_came_from), LogReceiver.GetLog(), StringComparison.Ordinal);
    }
}
