using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Serialization;
using Microsoft.Win32.SafeHandles;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests save serialization, checksums and atomic file writes.</summary>
public class SavingTests : EngineTest
{
    enum Sky { Sunny, Rainy }

    sealed class Entry
    {
        public int count = 1;
    }

    sealed class Link
    {
        public Link? next;
    }

    /// <summary>A disk without space: files can be created, but not written.</summary>
    sealed class FullDisk : Disk
    {
        public override SafeFileHandle Create(string path)
        {
            base.Create(path).Dispose();
            return File.OpenHandle("/dev/full", FileMode.Open, FileAccess.Write);
        }
    }

    sealed class WithReadOnlyField
    {
        public readonly List<int> numbers = [1];
    }

    sealed class Holder<T>
    {
        public List<T> items = [];
    }

    [JsonDerivedType(typeof(Letter), "Letter")]
    abstract class Post
    {
        [JsonInclude] protected List<int> stamps = [1];

        public List<int> Stamps => stamps;
    }

    [JsonDerivedType(typeof(Parcel), "Parcel")]
    class Letter : Post
    {
        public string text = "Dear Wren";
    }

    class Parcel : Letter
    {
        public Entry content = new();
    }

    sealed class Bomb : Letter;
    sealed class NewSettings : Settings;

    sealed record Pair(int First, int Second);

    readonly record struct Point(int X, int Y);

    sealed class Lantern : Asset;

    sealed class Diary
    {
        public DateTime written = new(2024, 3, 1, 12, 0, 0, DateTimeKind.Utc);
        public (int Count, Sky Sky)? tally = (2, Sky.Rainy);
        public Dictionary<Sky, List<Entry[]>> pages = new() { [Sky.Rainy] = [[new() { count = 7 }]] };
        public Asset[] things = [];
    }

    class Settings : IJsonOnSerializing, IJsonOnDeserialized
    {
        [SavedAs("m_Keys", "m_Values")] public Dictionary<int, string> entries = new() { [10] = "0.8" };
        [FormerName("counts"), FormerName("sums")]
        public Dictionary<string, int> counters = new() { ["Books \"sold\""] = 3 };
        public Sky sky = Sky.Rainy;
        public float share = float.NaN;
        public int Ignored => 5;

        public void OnSerializing() => sky = Sky.Sunny;
        public void OnDeserialized() => share = 0.5f;
    }

    [Fact]
    public void Saves_have_their_exact_form()
    {
        const string Text = """{"entries":{"m_Keys":[10],"m_Values":["0.8"]}"""
            + ""","counters":{"keyData":["Books \"sold\""],"valueData":[3]},"sky":0,"share":"NaN"}""";
        Assert.Equal(Text, SaveJson.Write(new Settings()));
        var read = SaveJson.Read<Settings>(Text)!;
        Assert.Equal((3, 0.5f), (read.counters["Books \"sold\""], read.share));
    }

    /// <summary>Saves hold whole objects as text, of any length and with any character at any place.</summary>
    [Theory]
    [InlineData(4095)]
    [InlineData(4096)]
    [InlineData(8191)]
    public void A_long_text_survives_a_save(int length)
    {
        string text = new string('"', length) + "\U0001F426\n\\" + new string('ß', length);

        string saved = SaveJson.Write(text);
        Assert.Equal(text, SaveJson.Read<string>(saved));
        Assert.Equal(text, JsonDocument.Parse(saved).RootElement.GetString());
    }

    [Fact]
    public void A_full_disk_leaves_the_old_text_and_nothing_else()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "it has a device that is always full");
        string folder = Directory.CreateTempSubdirectory().FullName;
        string path = Path.Combine(folder, "file");
        AtomicFile.Write(path, "old");
        Disk.Current = new FullDisk();
        Assert.Throws<IOException>(() => AtomicFile.Write(path, "new"));
        Assert.Equal("old", File.ReadAllText(Assert.Single(Directory.GetFiles(folder))));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_named_pipe_in_the_way_does_not_block_a_write()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "it has no such files");
        string folder = Directory.CreateTempSubdirectory().FullName;
        string path = Path.Combine(folder, "file");
        var end = TestContext.Current.CancellationToken;
        using (var command = Process.Start("mkfifo", path + ".new")) await command.WaitForExitAsync(end);

        await Task.Run(() => AtomicFile.Write(path, "text"), end).WaitAsync(TimeSpan.FromSeconds(30), end);
        Assert.Equal("text", File.ReadAllText(Assert.Single(Directory.GetFiles(folder))));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_failed_fsync_is_reported()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "it has no fsync");
        using var notOpen = new SafeFileHandle(int.MaxValue, ownsHandle: false);
        Assert.Throws<IOException>(() => Disk.Current.Sync(notOpen));
    }

    [Fact]
    public void A_snapshot_keeps_null_values_of_a_dictionary()
    {
        var original = new Dictionary<int, Entry?> { [1] = null, [2] = new() };
        var copy = Snapshot.Of(original);
        Assert.Null(copy[1]);
        Assert.NotSame(original[2], copy[2]);
    }

    [Fact]
    public void A_snapshot_of_a_cycle_throws_instead_of_ending_the_process()
    {
        var link = new Link();
        link.next = link;
        Assert.Throws<InsufficientExecutionStackException>(() => Snapshot.Of(link));
    }

    [Fact]
    public void Structs_times_nested_collections_and_assets_of_any_class_survive_a_save()
    {
        var lantern = new Lantern { name = "lantern" };
        SaveJson.FindAsset = name => name == lantern.name ? lantern : null;
        var original = new Diary { things = [lantern] };
        string text = SaveJson.Write(original);

        var snapshot = Snapshot.Of(original);
        original.pages[Sky.Rainy][0][0].count++;
        SaveValidator.Validate(snapshot);
        Assert.Equal(text, SaveJson.Write(snapshot));

        var read = SaveJson.Read<Diary>(text, isStrict: true)!;
        Assert.Equal(text, SaveJson.Write(read));
        Assert.Same(lantern, read.things[0]);
    }

    [Fact]
    public void Saved_values_come_back_as_the_classes_that_they_were()
    {
        var bag = new Holder<Letter> { items = [new Letter(), new Parcel { content = { count = 7 } }] };
        string text = SaveJson.Write(Snapshot.Of(bag));

        var read = SaveJson.Read<Holder<Letter>>(text, isStrict: true)!;
        Assert.Equal([typeof(Letter), typeof(Parcel)], read.items.Select(static item => item.GetType()));
        Assert.Equal(7, ((Parcel)read.items[1]).content.count);
        Assert.IsType<Letter>(SaveJson.Read<Holder<Post>>("""{"items":[{"$type":"Letter","text":"Hi"}]}""")!.items[0]);
    }

    [Fact]
    public void A_derived_class_is_refused_where_it_would_come_back_as_its_base()
    {
        var holder = new Holder<Settings> { items = [new NewSettings()] };
        Assert.Throws<NotSupportedException>(() => SaveJson.Write(holder));
    }

    [Fact]
    public void A_snapshot_copies_the_private_fields_of_a_base_class()
    {
        var letter = new Letter();
        var copy = Snapshot.Of(letter);
        letter.Stamps.Add(2);
        Assert.Single(copy.Stamps);
    }

    [Fact]
    public void A_save_from_before_a_class_had_kinds_is_read_as_that_class()
    {
        var read = SaveJson.Read<Holder<Letter>>("""{"items":[{"text":"old"}]}""", isStrict: true)!;
        Assert.Equal("old", read.items[0].text);
    }

    [Theory]
    [InlineData("Bomb")]
    [InlineData("System.Diagnostics.Process")]
    public void A_save_cannot_create_a_class_that_its_base_does_not_declare(string kind)
    {
        string text = """{"items":[{"$type":"Bomb"}]}""".Replace("Bomb", kind);
        Assert.Throws<JsonException>(() => SaveJson.Read<Holder<Letter>>(text));
        Assert.Throws<NotSupportedException>(() => SaveJson.Write(new Holder<Letter> { items = [new Bomb()] }));
    }

    [Theory]
    [InlineData(typeof(WithReadOnlyField))]
    [InlineData(typeof(Holder<Pair>))]
    [InlineData(typeof(Holder<Point>))]
    [InlineData(typeof(Holder<IDisposable>))]
    public void A_class_that_could_not_be_read_back_is_refused_at_its_first_save(Type type) =>
        Assert.Throws<NotSupportedException>(() => SaveJson.Write(Activator.CreateInstance(type)));

    [Fact]
    public void A_document_with_a_checksum_is_still_json_and_no_changed_bit_passes_as_verified()
    {
        string text = JsonChecksum.Append(SaveJson.Write(new Settings(), pretty: true));
        Assert.Equal(Integrity.Verified, JsonChecksum.Verify(text));
        Assert.Equal(Integrity.Unverified, JsonChecksum.Verify(text.TrimEnd() + "\r\n"));
        Assert.True(SaveJson.TryRead<Settings>(text, out _, isStrict: true));

        for (int bit = 0; bit < text.Length * 8; bit++)
        {
            char[] changed = text.ToCharArray();
            changed[bit / 8] ^= (char)(1 << bit % 8);
            Assert.NotEqual(Integrity.Verified, JsonChecksum.Verify(new(changed)));
        }
    }

    [Theory]
    [InlineData("""{"sums":{"keyData":["a","b"],"valueData":[7]}}""", 7)]       // a former name, and a value too few
    [InlineData("""{"counters":{"keyData":["a","a"],"valueData":[1,2]},"gone":4}""", 2)]
    public void Saves_in_an_older_form_are_read(string text, int counted)
    {
        var read = SaveJson.Read<Settings>(text)!;
        Assert.Equal(counted, Assert.Single(read.counters).Value);
        Assert.Equal("0.8", read.entries[10]);
    }
}
