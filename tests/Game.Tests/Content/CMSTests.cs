using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the content database's queries and weighted picks.</summary>
public class CMSTests : GameTest
{
    enum Time { Morning, Evening }

    class Visit : Asset, IContentAtom, IPriorityAtom, IWeightedAtom, IContentAtomQuery, ISetupableAtom
    {
        public bool IsAvailable { get; set; } = true;
        public int Worth;
        public object? Who;
        public Time Time;
        public bool IsWatching;

        public int GetPriority() => Worth;
        public int GetWeight() => Worth;
        public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(Visit), Time, Who);

        public void Setup()
        {
            if (name == "broken") throw new InvalidOperationException("on purpose");
            IsWatching = true;
        }
    }

    class SecondVisit : Visit;

    /// <summary>A visit that needs both steps of its set-up, the second of which takes a while.</summary>
    class LongVisit : Visit, IAsyncSetupableAtom
    {
        public readonly TaskCompletionSource Arrival = new();
        public bool WasPrepared;

        Task IAsyncSetupableAtom.Setup()
        {
            WasPrepared = IsWatching;
            return Arrival.Task;
        }
    }

    static readonly ScriptableEvent pim = new() { name = "Pim" };

    static void Build(params Asset[] content) => CMSManager.BuildCMSTree(content);

    static string Names(IEnumerable<Asset> found) => string.Join(' ', found.Select(asset => asset.name));

    [Fact]
    public void Content_is_found_by_its_class_and_by_the_keys_it_chose()
    {
        Build(
            new Visit { name = "a", Who = pim },
            pim,
            new SecondVisit { name = "b", Time = Time.Evening, Who = (byte)1 },
            new Visit { name = "c", Who = pim });

        Assert.Equal("a b c", Names(CMSManager.GetAtomsOfType<Visit>()));
        Assert.Equal("b", Names(CMSManager.GetAtomsOfType<SecondVisit>()));
        Assert.Equal("a c", Names(CMSManager.GetAtomsOfType<Visit>(Time.Morning, pim)));
        Assert.Equal("b", Names(CMSManager.GetAtomsOfType<Visit>(Time.Evening, (byte)1)));
        Assert.Equal("", Names(CMSManager.GetAtomsOfType<Visit>(Time.Evening, 1)));         // an int is not a byte key
        Assert.Equal("", Names(CMSManager.GetAtomsOfType<Visit>(1, pim)));
        Assert.True(CMSManager.TryGetFirstByPath<Visit>("b", out _));
        Assert.False(CMSManager.TryGetFirstByPath<Visit>("B", out _));
        Assert.False(CMSManager.TryGetFirstByPath<Visit>("Pim", out _));
    }

    [Fact]
    public void The_first_available_asset_with_the_highest_priority_wins()
    {
        Build(
            new Visit { name = "a", Worth = -1 },
            new Visit { name = "b", Worth = 9, IsAvailable = false },
            new Visit { name = "c", Worth = 5 },
            new Visit { name = "d", Worth = 5 });

        Assert.True(CMSManager.TryGetHighestPriorityAvailableAtom<Visit>(out var best));
        Assert.Equal("c", best.name);
        Assert.False(CMSManager.TryGetHighestPriorityAvailableAtom<Visit>(out _, Time.Evening));
    }

    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 2)]
    [InlineData(7, 2)]
    [InlineData(-3, 2)]
    [InlineData(int.MinValue, 0)]
    public void A_seed_always_picks_the_same_index(int seed, int index) =>
        Assert.Equal(index, CMSManager.GetIndexWeighted([3, -5, 1], seed));

    [Fact]
    public void Picks_follow_the_weights_unless_one_is_mandatory()
    {
        var rare = new Visit { name = "rare", Worth = 1 };
        var never = new Visit { name = "never", Worth = -5 };
        var usual = new Visit { name = "usual", Worth = 3 };
        Build(rare, never, usual);
        var picks = Enumerable.Range(0, 400).Select(seed => Pick(seed)).CountBy(name => name).ToDictionary();
        Assert.Equal((100, 300, 2), (picks["rare"], picks["usual"], picks.Count));

        long bytes = GC.GetAllocatedBytesForCurrentThread();
        Pick(0);
        Assert.Equal(bytes, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal("rare 1, never 0, usual 3", Listed());

        never.Worth = usual.Worth = CMSManager.MANDATORY_PICK_WEIGHT_THRESHOLD;
        Assert.Equal(("never", "never 1000000"), (Pick(1), Listed()));
        Assert.Equal("", GameTest.CaptureLog(static () => Pick(2)));            // once is enough

        rare.IsAvailable = usual.IsAvailable = never.IsAvailable = false;
        Assert.False(CMSManager.TryGetRandomAvailableAtom<Visit>(out _));
        Assert.False(CMSManager.TryGetRandomAtomFromWeight<Visit>(out _));

        static string Pick(int seed)
        {
            CMSManager.TryGetWeightedAtomBySeed<Visit>(one => one.IsAvailable, one => one.Worth, seed, out var picked);
            return picked?.name ?? "";
        }

        static string Listed()
        {
            List<int> weights = [7];
            List<Visit> visits = [];
            CMSManager.AppendWeightedAtomsWhere(visit => visit.IsAvailable, visit => visit.Worth, weights, visits);
            return string.Join(", ", visits.Zip(weights, (visit, weight) => $"{visit.name} {weight}"));
        }
    }

    [Fact]
    public async Task All_assets_are_set_up_before_the_event_and_a_failure_names_its_asset()
    {
        Visit first = new() { name = "a" }, last = new() { name = "b" };
        Build(first, last);
        bool wasReady = false;
        CMSManager.OnInitialized += () => wasReady = CMSManager.AreAtomsSetup && last.IsWatching;
        await CMSManager.SetupCMSAtoms();
        Assert.True(wasReady);

        Build(new Visit { name = "broken" });
        var error = await Assert.ThrowsAsync<InvalidOperationException>(CMSManager.SetupCMSAtoms);
        Assert.Equal("Visit broken cannot be set up: on purpose", error.Message);
    }

    [Fact]
    public async Task An_asset_that_takes_longer_to_set_up_holds_up_the_next_one()
    {
        LongVisit first = new() { name = "a" }, failing = new() { name = "b" };
        Visit last = new() { name = "c" };
        Build(first, last);

        var setup = CMSManager.SetupCMSAtoms();
        Assert.True(first.WasPrepared);
        Assert.False(last.IsWatching || CMSManager.AreAtomsSetup);

        first.Arrival.SetResult();
        await setup;
        Assert.True(last.IsWatching && CMSManager.AreAtomsSetup);

        Build(failing);
        failing.Arrival.SetException(new IOException("no such file"));
        var error = await Assert.ThrowsAsync<InvalidOperationException>(CMSManager.SetupCMSAtoms);
        Assert.Equal("LongVisit b cannot be set up: no such file", error.Message);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 2)]
    [InlineData(7, -1)]         // only 4 of 8 seeds pick anything
    public void A_pick_from_a_larger_total_can_come_out_empty(int seed, int index) =>
        Assert.Equal(index, CMSManager.GetIndexWeighted([3, -5, 1], seed, total: 8));

    [Theory]
    [InlineData("7", 7)]
    [InlineData("\"High\"", 100)]
    [InlineData("\"ExtremelyUnimportant\"", -1000)]
    public void Content_writes_a_priority_as_a_number_or_by_its_name(string json, int priority) =>
        Assert.Equal(priority, LoadPriority(json));

    [Fact]
    public void Priorities_can_be_sorted()
    {
        ContentPriority[] priorities = [100, -1, 5];
        Assert.Equal([-1, 5, 100], priorities.Order().Select(static priority => (int)priority));
    }

    [Fact]
    public void A_misspelled_priority_is_refused_with_the_right_name() =>
        Assert.Contains("\"Hihg\" is no priority: did you mean 'High'?", Assert.Throws<ContentError>(
            static () => LoadPriority("\"Hihg\"")).Message);

    static int LoadPriority(string json)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", $$"""{ "kind": "LocaTags", "name": "tags", "priority": {{json}} }""")]);
        return ((LocaTags)loader.Assets["tags"]).priority;
    }
}
