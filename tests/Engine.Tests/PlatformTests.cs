using Xunit;

namespace Engine.Tests;

/// <summary>Tests preferences, logging and opening web addresses.</summary>
public sealed class PlatformTests : EngineTest
{
    sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? line) => throw new IOException("Input/output error");
    }

    readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public PlatformTests() => DataFolder.Use(folder);

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Preferences_persist_across_program_runs()
    {
        Preferences.Set("prompted", 1);
        Preferences.Set("contact", "Ända");
        string id = Device.Id;
        StartAgain();
        Assert.Equal((1, "Ända", id, 7), (
            Preferences.Get("prompted", 0), Preferences.Get("contact", ""),
            Device.Id, Preferences.Get("unknown", 7)));
    }

    [Fact]
    public void A_damaged_preferences_file_does_not_stop_the_game()
    {
        File.WriteAllText(Path.Combine(folder, "prefs.json"), """{"prompted":""");
        Assert.Equal(0, Preferences.Get("prompted", 0));
        Preferences.Set("prompted", 2);
        StartAgain();
        Assert.Equal(2, Preferences.Get("prompted", 0));
    }

    [Fact]
    public void Preferences_that_cannot_be_written_last_until_the_game_ends()
    {
        File.WriteAllText(Path.Combine(folder, "file"), "");
        DataFolder.Use(Path.Combine(folder, "file", "no folder"));
        Preferences.Set("prompted", 3);
        Assert.Equal(3, Preferences.Get("prompted", 0));
    }

    [Fact]
    public void Logging_goes_on_after_the_terminal_was_closed()
    {
        var console = Console.Out;
        Console.SetOut(new ClosedTerminal());
        Log.OnLine += static (_, line) => Record(line);
        try
        {
            AssertRecords("saving", static () => Log.Message("saving"));
        }
        finally
        {
            Console.SetOut(console);
        }
    }

    [Theory]
    [InlineData("file:///etc/passwd")]
    [InlineData("/usr/bin/env")]
    [InlineData("javascript:alert(1)")]
    public void Only_web_addresses_are_opened(string address) => Assert.False(Device.OpenUrl(address));

    static void StartAgain() => StaticState.Reset();
}
