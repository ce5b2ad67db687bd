using Engine;
using Xunit;

namespace Game.Tests;

public class SceneObjectTests : GameTest
{
    [Fact]
    public void An_object_stands_in_its_scene_while_its_condition_holds()
    {
        var open = new ScriptableConditionContainer { name = "condition_BandDay", condition = true };
        var stall = new SceneObjectContentAtom
        {
            name = "stall", sceneName = "park", model = "stall", logOccurrence = true,
            conditional = new ScriptableCondition { conditionContainer = open, Not = true },
        };
        CMSManager.BuildCMSTree([open, stall]);
        var noon = ModelLibrary.Moods.CreateMood("noon");
        var harbour = World.Add(new SceneObject { Components = [new SceneObjectSpawner("Harbour", noon)] });
        Assert.False(stall.IsSpawned);

        var park = World.Add(new SceneObject { Components = [new SceneObjectSpawner("Park", noon)] });
        Assert.Equal("stall", park.Children.Single().Name);
        Assert.True(stall.HasOccured(SceneObjectContentAtom.OC_OCCURRED));
        var inEnglish = park.Children.Single();
        SetLanguage("de");                                // there may be words on it
        Assert.NotSame(inEnglish, park.Children.Single());

        open.Setup();                               // the condition turns, and with it the answer
        Frame.Step(0.02f);
        Assert.Empty(park.Children);

        Assert.Equal("[Scene Object] stall is not spawned", Say("DespawnSceneObject stall"));
        Assert.Equal("[Scene Object] Could not find Stall", Say("SpawnSceneObject Stall"));
        Assert.Equal("[SceneObject] Spawned stall.", Say("SpawnSceneObject stall"));        // a dialogue wants it all the same
        Assert.Equal("[Scene Object] stall is already spawned", Say("SpawnSceneObject stall"));
        Assert.Single(park.Children);
        park.Destroy();
        Assert.False(stall.IsSpawned || stall.IsAvailable);
        Assert.Contains("belongs to Park", Say("SpawnSceneObject stall"));
        Assert.Empty(harbour.Children);

        static string Say(string command)
        {
            var project = DialogueCompiler.Compile([("a.txt", $"node A\n{command}")], new(typeof(CMSManager).Assembly));
            var runner = new DialogueRunner { Project = project, Variables = new DialogueScriptTests.Variables() };
            World.Add(new SceneObject { Components = [runner] });
            return CaptureLog(() => runner.StartDialogue("A"));
        }
    }

    [Fact]
    public void An_object_that_appears_only_once_stays_for_that_visit_and_is_gone_at_the_next()
    {
        var loader = new ContentLoader(typeof(CMSManager).Assembly);
        loader.Load([("a.json", """
            { "kind": "SceneObjectContentAtom", "name": "stall", "sceneName": "Park", "model": "stall",
              "logOccurrence": true, "conditional": { "kind": "ObjectOccuredCondition", "Not": true, "update": false,
                "occurenceReference": { "_asset": "stall", "occurrenceAction": "Occurred" } } }
            """)]);
        CMSManager.BuildCMSTree(loader.Assets.Values);

        Assert.Equal([1, 0], [CountObjectsDuringVisit(), CountObjectsDuringVisit()]);

        static int CountObjectsDuringVisit()
        {
            var spawner = new SceneObjectSpawner("Park", ModelLibrary.Moods.CreateMood("noon"));
            var park = World.Add(new SceneObject { Components = [spawner] });
            Play(0.05f);
            int count = park.Children.Count;
            park.Destroy();
            return count;
        }
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 2)]           // of three places: one and a half
    [InlineData(2, 3)]
    public void A_share_of_the_open_places_is_taken_anew_each_time(float share, int taken)
    {
        SceneObject[] places = [new("jetty"), new("mooring"), new("beach"), new("closed dock")];
        var closed = new ConditionalSceneObjectReference(places[^1], (Condition)false);
        var distributor = new RandomObjectDistributor
        {
            Percentage = share,
            ConditionalSpawnPoints = [.. places[..^1].Select(static place => new ConditionalSceneObjectReference(place)), closed],
            Spawnables = [new(static () => new("boat"), 1), new(static () => new("wreck"), 0), new(static () => new("raft"), 3)],
        };
        World.Add(new SceneObject { Components = [distributor], Children = places });
        Assert.Equal(taken, places.Count(static place => place.Children is [{ Name: "boat" or "raft" }]));
        distributor.Enabled = false;
        distributor.Enabled = true;
        Assert.Equal(taken, places.Sum(static place => place.Children.Count));
        Assert.Empty(places[^1].Children);
    }
}
