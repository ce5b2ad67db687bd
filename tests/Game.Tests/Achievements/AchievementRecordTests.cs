using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the local player's file of achievements keeps.</summary>
public sealed class AchievementRecordTests : GameTest
{
    string MainFile => Path.Combine(PlayerFolder, "achievements.json");
    string Backup => Path.Combine(PlayerFolder, "Backup", "achievements.json");

    [Fact]
    public async Task The_best_of_all_runs_is_kept()
    {
        foreach (double percent in (double[])[40, 70, 10]) await GameAccount.Service.ReportProgress("pears", percent);
        await GameAccount.Service.ReportProgress("plums", 250);
        await RestartProgram();

        await GameAccount.Service.ReportProgress("pears", 5);
        Assert.Equal(new(70, IsAnnounced: false), AchievementRecords.Get("pears"));
        Assert.Equal(new(100, IsAnnounced: false), AchievementRecords.Get("plums"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{"pears":{"Percent":100,""")]
    [InlineData("""{"pears":null}""")]
    [InlineData("""{"pears":{"Percent":-1e999}}""")]
    [InlineData("""[{"pears":"all of them"}]""")]
    public async Task A_damaged_file_costs_nothing_while_there_is_the_backup(string text)
    {
        await GameAccount.Service.Unlock("pears");
        await RestartProgram();
        File.WriteAllText(MainFile, text);

        await GameAccount.Service.ReportProgress("plums", double.PositiveInfinity);
        await RestartProgram();
        Assert.Equal(File.ReadAllText(Backup), File.ReadAllText(MainFile));

        await GameAccount.Service.ReportProgress("plums", 1);
        Assert.True(AchievementRecords.Get("pears").IsUnlocked);
        Assert.True(AchievementRecords.Get("plums").IsUnlocked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Files_that_are_out_of_reach_for_a_while_cost_nothing(bool areReachableBeforeTheNextWrite)
    {
        await GameAccount.Service.Unlock("pears");
        await RestartProgram();
        Disk.Current = new FaultyDisk(static call => call.Method == nameof(Disk.Read));
        await GameAccount.Service.ReportProgress("pears", 0);
        Assert.False(AchievementRecords.Get("pears").IsUnlocked);

        if (areReachableBeforeTheNextWrite) Disk.Current = new();
        await GameAccount.Service.Unlock("plums");
        Assert.Equal(areReachableBeforeTheNextWrite, AchievementRecords.Get("pears").IsUnlocked);
        await RestartProgram();
        string[] setAside = Directory.GetFiles(PlayerFolder, "*.broken", SearchOption.AllDirectories);
        Assert.Equal(areReachableBeforeTheNextWrite ? 0 : 2, setAside.Length);

        await GameAccount.Service.ReportProgress("plums", 0);
        Assert.True(AchievementRecords.Get("pears").IsUnlocked);
        Assert.True(AchievementRecords.Get("plums").IsUnlocked);
    }

    static async Task RestartProgram()
    {
        await ManagedFileSystem.WhenIdle();
        StaticState.Reset();
        StaticState.ResetCarriedOver();
    }
}
