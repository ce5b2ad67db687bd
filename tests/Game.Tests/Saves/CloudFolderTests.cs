using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the cloud folder by itself, and how the store behaves while a cloud does not answer.</summary>
public sealed class CloudFolderTests : GameTest
{
    [Fact]
    public async Task A_slot_holds_the_last_text_until_it_is_deleted()
    {
        var cloud = new CloudFolder(PlayerFolder);
        Assert.Equal((CloudStatus.Success, ""), await cloud.Read("slot"));

        foreach (string text in new[] { "eins", "Bücher 本" })
        {
            Assert.Equal(CloudStatus.Success, await cloud.Commit("slot", "a test", text));
            Assert.Equal((CloudStatus.Success, text), await cloud.Read("slot"));
        }

        Assert.Equal(CloudStatus.Success, await cloud.Delete("slot"));
        Assert.Equal((CloudStatus.Success, ""), await cloud.Read("slot"));
    }

    [Fact]
    public async Task A_folder_that_hangs_is_waited_for_only_once()
    {
        using var release = new ManualResetEventSlim();
        Disk.Current = new FaultyDisk(_ => !release.Wait(TimeSpan.FromSeconds(30)));
        var cloud = new CloudFolder(PlayerFolder) { Patience = TimeSpan.FromMilliseconds(50) };

        Assert.Equal(CloudStatus.TimedOut, (await cloud.Read("slot")).Status);
        var next = cloud.Commit("slot", "a test", "text");
        Assert.True(next.IsCompleted);
        Assert.Equal(CloudStatus.TimedOut, await next);

        release.Set();
        Assert.True(SpinWait.SpinUntil(() => cloud.Read("slot").Result.Status == CloudStatus.Success, 10_000));
    }

    [Fact]
    public async Task Saving_and_reading_do_not_wait_for_a_cloud_that_never_answers()
    {
        var cloud = new SilentCloud();
        IFileHandler store = new CloudFileHandler(new StandaloneFileHandler(PlayerFolder), cloud);
        string name = GameSave.ToSaveFile(1);

        Assert.True(await store.WriteFileAsync(name, "1"));
        Assert.True(await store.WriteFileAsync(name, "2"));
        Assert.Equal("2", (await store.ReadFileAsync(name))[0].Text);
        await cloud.FirstCall;
    }

    [Fact]
    public async Task A_deleted_folder_takes_its_runs_out_of_the_cloud()
    {
        var cloud = new CloudFolder(PlayerFolder);
        var files = new StandaloneFileHandler(Path.Combine(PlayerFolder, "main"), Path.Combine(PlayerFolder, "backup"));
        IFileHandler store = new CloudFileHandler(files, cloud);
        const string Slot = "Saves_ReleaseSave2_save";
        await store.WriteFileAsync(GameSave.ToSaveFile(2), "run");
        await store.WriteFileAsync("Other/file.txt", "other");
        await store.Idle;
        Assert.NotEqual("", (await cloud.Read(Slot)).Text);

        Assert.True(await store.DeleteAllFilesInFolder(GameSave.SaveDirectory));
        await store.Idle;
        Assert.Equal("", (await cloud.Read(Slot)).Text);
        Assert.Empty(await store.ReadFileAsync(GameSave.ToSaveFile(2)));
        Assert.Equal(2, (await store.ReadFileAsync("Other/file.txt")).Count);
    }

    [Fact]
    public void A_developer_can_try_out_any_store()
    {
        string log = CaptureLog(static () => new FileSystemTester(new EmptyFileHandler()).Write().Wait());
        Assert.Equal("Could not write Test.txt", log);

        var tester = new FileSystemTester(new StandaloneFileHandler(PlayerFolder));
        log = CaptureLog(() => tester.Write().Wait()) + CaptureLog(() => tester.Read().Wait());
        Assert.Equal("Succeeded WritingSucceeded Reading Hello World", log);
    }

    [Fact]
    public void A_developer_sees_how_well_a_text_compresses()
    {
        string log = CaptureLog(static () => StringCompression.TestCompression(new('a', 10_000)));
        Assert.Matches(@"size of 10000 bytes .* of (\d+) bytes\. .* delta of -9\d{3} saved bytes or 9\d\.\d", log);
    }

    [Theory]
    [InlineData(0, "0:0:0")]
    [InlineData(59, "0:0:59")]
    [InlineData(3725, "1:2:5")]
    [InlineData(36000, "10:0:0")]
    public void Playing_times_have_no_leading_zeros(int seconds, string expected) =>
        Assert.Equal(expected, SaveConflictQuestion.FormatPlaytime(seconds));

    sealed class SilentCloud : ICloudSaves
    {
        readonly TaskCompletionSource firstCall = new();

        public Task FirstCall => firstCall.Task;

        public Task<(CloudStatus Status, string Text)> Read(string slot) => NeverAnswer<(CloudStatus, string)>();
        public Task<CloudStatus> Commit(string slot, string description, string text) => NeverAnswer<CloudStatus>();
        public Task<CloudStatus> Delete(string slot) => NeverAnswer<CloudStatus>();

        Task<T> NeverAnswer<T>()
        {
            firstCall.TrySetResult();
            return new TaskCompletionSource<T>().Task;
        }
    }
}
