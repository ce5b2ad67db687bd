using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the idle detector and the capture of the log.</summary>
public class BackgroundServiceTests
{
    [Fact]
    public void The_idle_toggle_turns_on_without_input_and_off_with_a_key()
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
    public void The_captured_log_has_the_latest_lines_and_stack_traces()
    {
        LogReceiver.Receive(LogLevel.Message, new('x', 400_001));
        LogReceiver.Receive(LogLevel.Warning, "the last line before it is too long");
        LogReceiver.Receive(LogLevel.Error, "no pears");
        Assert.StartsWith("Warning: the last line before it is too long\nError: no pears\nTrace: ",
            LogReceiver.GetLog(), StringComparison.Ordinal);
        Assert.Contains(nameof(The_captured_log_has_the_latest_lines_and_stack_traces),
            LogReceiver.GetLog(), StringComparison.Ordinal);
    }
}
