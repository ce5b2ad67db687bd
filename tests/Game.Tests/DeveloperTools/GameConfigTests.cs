/*
 * Checks the text that GameConfig gives before and after it is filled, and the event that tells of
 * the unlocked debug menu. The flags are compared in order, so a change to the build's defines
 * must be repeated here.
 */
using System.Globalization;
using Framework;
using Xunit;

namespace Game.Tests;

public class GameConfigTests : GameTest
{
    [Fact]
    public void A_config_that_nothing_has_filled_says_so()
    {
        Assert.Equal(
            "Build Time: Not set\nInternal Build ID: Not set\nScripting Defines:\n\n",
            new GameConfig().GetFormattedString());
    }

    [Fact]
    public void The_build_notes_its_time_and_its_flags()
    {
        var config = GameConfig.Instance;
        var time = DateTime.Parse(config.buildTime, CultureInfo.InvariantCulture);
        // The range is a year wide, so a build older than that fails.
        Assert.InRange(time, DateTime.UtcNow.AddYears(-1), DateTime.UtcNow);
        Assert.Equal(
            ["EnableDebugUI", "AllowPlayerBugReport", "InitializationTimeoutBugReport"], config.scriptingDefines);
        Assert.EndsWith(
            "Scripting Defines:\nEnableDebugUI\nAllowPlayerBugReport\nInitializationTimeoutBugReport\n",
            config.GetFormattedString());
    }

    [Fact]
    public void Whoever_waits_for_the_debug_menu_hears_each_time_it_is_unlocked()
    {
        int count = 0;
        DebugUIInitializer.OnDebugUIUnlocked += () => count++;
        DebugUIInitializer.DebugUIUnlocked = true;
        // The second assignment changes nothing, yet it must raise the event again, hence the
        // count of 2.
        DebugUIInitializer.DebugUIUnlocked = true;
        Assert.Equal(2, count);
        Assert.True(DebugUIInitializer.DebugUIUnlocked);
    }
}
