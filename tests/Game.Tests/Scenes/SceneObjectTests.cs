/*
 * Checks how props come and go in a scene: SceneObjectContentAtom by condition,
 * RandomObjectDistributor by chance, and LoadCatalogObject as a fixed model. Each test registers
 * its content with CMSManager.BuildCMSTree where it needs any, then adds a root object with a
 * SceneObjectSpawner, which names the scene and receives the props as children. No real scene is
 * loaded, so frames are stepped by hand wherever a change takes effect later. Written components
 * and dialogue commands are used as content files would use them.
 */
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests conditional and randomly distributed props.</summary>
public class SceneObjectTests : GameTest
{
    [Fact]
    public void An_object_stands_in_its_scene_while_its_condition_holds()
    {
        // The container is shared and does not hold until its Setup is called below. The stall
        // negates it and so may stand at first.
        var open = new ScriptableConditionContainer { name = "condition_BandDay", condition = true };
        var stall = new SceneObjectContentAtom
        {
            name = "stall", sceneName = "park", model = "cat", logOccurrence = true,
            conditional = new ScriptableCondition { conditionContainer = open, Not = true },
        };
        CMSManager.BuildCMSTree([open, stall]);
        var noon = ModelLibrary.Moods.CreateMood("noon");
        var harbour = World.Add(new SceneObject { Components = [new SceneObjectSpawner("Harbour", noon)] });
        // A spawner for another scene leaves the stall alone.
        Assert.False(stall.IsSpawned);

        var park = World.Add(new SceneObject { Components = [new SceneObjectSpawner("Park", noon)] });
        // The atom says "park" and the spawner "Park", so scene names match regardless of case.
        Assert.Equal("stall", park.Children.Single().Name);
        Assert.True(stall.HasOccured(SceneObjectContentAtom.OC_OCCURRED));
        var inEnglish = park.Children.Single();
        SetLanguage("de");                                // the model may have lettering
        // Single also shows that the new model has replaced the old one and does not stand beside
        // it.
        Assert.NotSame(inEnglish, park.Children.Single());

        open.Setup();                               // now the shared condition holds, so its negation fails
        // The condition is acted on in the next frame, not within Setup.
        Frame.Step(0.02f);
        Assert.Empty(park.Children);

        Assert.Equal("[Scene Object] stall is not spawned", RunCommand("DespawnSceneObject stall"));
        Assert.Equal(
            "a.txt(2): there is no SceneObjectContentAtom 'Stall': did you mean 'stall'?\n"
            + "[Scene Object] Could not find Stall",
            RunCommand("SpawnSceneObject Stall"));
        Assert.Equal("[SceneObject] Spawned stall.", RunCommand("SpawnSceneObject stall"));    // despite the condition
        Assert.Equal("[Scene Object] stall is already spawned", RunCommand("SpawnSceneObject stall"));
        Assert.Single(park.Children);
        park.Destroy();
        // Without a spawner for its scene the stall can be neither present nor spawned, and the
        // command answers with the scene it belongs to.
        Assert.False(stall.IsSpawned || stall.IsAvailable);
        Assert.Contains("belongs to park", RunCommand("SpawnSceneObject stall"));
        Assert.Empty(harbour.Children);

        // Wraps the command in a node of its own and compiles that. Only the start of the dialogue
        // is captured, so the messages returned are those raised while it runs.
        static string RunCommand(string command)
        {
            var project = DialogueCompiler.Compile(
                [("a.txt", $"node A\n{command}")], new(GameDefinition.Current.Assemblies));
            var runner = new DialogueRunner { Project = project, Variables = new DialogueScriptTests.Variables() };
            World.Add(new SceneObject { Components = [runner] });
            return CaptureLog(() => runner.StartDialogue("A"));
        }
    }

    [Theory]
    [InlineData("Harbour", 1)]
    [InlineData("Park", 1)]
    [InlineData(SceneLoader.MAP_SCENE, 0)]
    public void An_object_that_names_no_scene_stands_in_every_place(string scene, int count)
    {
        // Having no scene name, the puddle appears at any spawner except that of the map.
        CMSManager.BuildCMSTree([new SceneObjectContentAtom { name = "puddle", model = "AfterRain" }]);
        var spawner = new SceneObjectSpawner(scene, ModelLibrary.Moods.CreateMood("noon"));
        Assert.Equal(count, World.Add(new SceneObject { Components = [spawner] }).Children.Count);
    }

    [Fact]
    public void An_object_that_appears_only_once_stays_for_that_visit_and_is_gone_at_the_next()
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        // The stall depends on its own occurrence, which it records on appearing. With "update"
        // false the condition is not followed during the visit, or the stall would remove itself
        // at once.
        loader.Load([("a.json", """
            { "kind": "SceneObjectContentAtom", "name": "stall", "sceneName": "Park", "model": "stall",
              "logOccurrence": true, "conditional": { "kind": "ObjectOccuredCondition", "Not": true, "update": false,
                "occurenceReference": { "_asset": "stall", "occurrenceAction": "Occurred" } } }
            """), ("b.json", """{ "kind": "LocationTemplate", "name": "park", "title": "park", "_sprite": "wren", "scene": "Park" }""")]);
        CMSManager.BuildCMSTree(loader.Assets.Values);

        // The calls run from left to right and share the recorded occurrence: the first visit
        // finds none and shows the stall, the second finds it and shows nothing.
        Assert.Equal([1, 0], [CountObjectsDuringVisit(), CountObjectsDuringVisit()]);

        static int CountObjectsDuringVisit()
        {
            var spawner = new SceneObjectSpawner("Park", ModelLibrary.Moods.CreateMood("noon"));
            var park = World.Add(new SceneObject { Components = [spawner] });
            // Gives a condition that was wrongly followed the time to remove the stall before it
            // is counted.
            Play(0.05f);
            int count = park.Children.Count;
            park.Destroy();
            return count;
        }
    }

    [Fact]
    public void A_prop_that_takes_its_time_to_disappear_is_gone_when_it_says_so_unless_it_may_stay()
    {
        var isFeast = new ScriptableToggle();
        var atom = new SceneObjectContentAtom
        {
            name = "tent", sceneName = "Park", model = "kite", conditional = isFeast,
        };
        CMSManager.BuildCMSTree([atom]);
        var spawner = new SceneObjectSpawner("Park", ModelLibrary.Moods.CreateMood("noon"));
        var park = World.Add(new SceneObject { Components = [spawner] });
        isFeast.SetState(true);
        var tent = park.Children.Single();
        // The three events attached next print through this component, which makes their order
        // visible in the log.
        tent.Add(new DebugLogger());
        var behaviour = WrittenComponents.Attach<SceneObjectDisableBehaviour>(tent, """
            "onStartDisable": "DebugLogger.Print fold", "onStopDisable": "DebugLogger.Print unfold",
            "onFinishedDisable": "DebugLogger.Print gone"
            """);

        string log = CaptureLog(() =>
        {
            isFeast.SetState(false);
            isFeast.SetState(true);
            // The tent was wanted again before it had finished, so this call prints "gone" but
            // must not remove it.
            behaviour.FinishDisable();          // too late
            Play(0.05f);
            Assert.True(atom.IsSpawned);

            isFeast.SetState(false);
            Play(0.05f);
            // Time alone does not remove the tent; its behaviour has to report that it has
            // finished.
            Assert.True(atom.IsSpawned);
            behaviour.FinishDisable();
            Play(0.05f);
            Assert.False(atom.IsSpawned);
        });
        // The first three words belong to the withdrawn disappearance, the rest to the completed
        // one. Only the latter ends in a despawn.
        Assert.Equal("fold\nunfold\ngone\nfold\ngone\n[SceneObject] Despawned tent", log);
    }

    /// <summary>
    /// Point d is ruled out by its condition, which leaves three. A share of 0.5 gives 1.5 and so 2
    /// props, and a share of 2 is limited to the 3 points there are.
    /// </summary>
    [Theory]
    [InlineData("0", 0)]
    [InlineData("0.5", 2)]          // half of three points, rounded up
    [InlineData("2", 3)]
    public void A_distributor_refills_a_fraction_of_its_usable_points_when_enabled(string share, int taken)
    {
        SceneObject[] points =
        [
            new("a") { LocalPosition = new(1, 0, 0) }, new("b") { LocalPosition = new(2, 0, 0) },
            new("c") { LocalPosition = new(3, 0, 0) }, new("d") { LocalPosition = new(4, 0, 0) },
        ];
        // The scale of 2 puts the points at 2, 4, 6 and 8 in the world, which tells world
        // positions from local ones in the checks.
        var shore = new SceneObject { LocalScale = new(2), Children = points };
        var host = new SceneObject();
        var scene = World.Add(new SceneObject
        {
            Components = [new SceneObjectSpawner("Park", ModelLibrary.Moods.CreateMood("noon"))],
            Children = [shore, host],
        });
        var distributor = WrittenComponents.Attach<RandomObjectDistributor>(host, $$"""
            "percentage": {{share}},
            "conditionalSpawnPoints": [
                { "sceneObject": "a" }, { "sceneObject": "b" }, { "sceneObject": "c" },
                { "sceneObject": "d", "conditional": false }],
            "spawnables": [
                "kite", { "sceneObject": "duck", "dynamicFloat": 0 }, { "sceneObject": "pear", "dynamicFloat": 3 }]
            """);
        AssertProps();
        // Enabling again must replace the earlier props. If they stayed, the second check would
        // count twice as many.
        distributor.Enabled = false;
        distributor.Enabled = true;
        AssertProps();
        host.Destroy();
        // The props are children of the scene, not of the host, yet they have to go when the host
        // is destroyed.
        Assert.Equal([shore], scene.Children);

        // A prop stands where its point is, but neither takes its scale nor hides with it.
        void AssertProps()
        {
            // The shore and the host are the first two children; whatever follows was placed by
            // the distributor.
            var props = scene.Children.Skip(2).ToList();
            var positions = props.Select(static prop => prop.Position.X).Distinct();
            // Counting distinct positions shows that no point is used twice, and leaving out 8
            // that point d stays empty.
            Assert.Equal((taken, taken), (props.Count, positions.Count(static x => x is 2 or 4 or 6)));
            // The duck has a weight of 0 and may never be drawn. A largest scale of 1 shows that
            // the 2 of the shore is not inherited.
            Assert.All(props, static prop => Assert.True(prop is { Name: "kite" or "pear", MaxWorldScale: 1 }));
        }
    }

    /// <summary>
    /// With the reset the kite moves to its parent at 3. Without it the kite keeps the world
    /// position 0, although it hangs below the spot all the same.
    /// </summary>
    [Theory]
    [InlineData("true", 3)]
    [InlineData("false", 0)]
    public void A_model_is_placed_where_its_parent_is_or_where_it_was_built(string resetsTransform, float position)
    {
        SceneObject spot = new("spot") { LocalPosition = new(3, 0, 0) }, host = new();
        var spawner = new SceneObjectSpawner("Park", ModelLibrary.Moods.CreateMood("noon"));
        World.Add(new SceneObject { Components = [spawner], Children = [spot, host] });
        WrittenComponents.Attach<LoadCatalogObject>(host, $"""
            "model": "kite", "targetRoot": "spot", "resetTransformOnSpawn": {resetsTransform}
            """);
        Play(0.05f);
        Assert.Equal(("kite", position), (spot.Children[0].Name, spot.Children[0].Position.X));

        var lost = new SceneObject { Components = [new LoadCatalogObject { model = "kite" }] };
        // This loader names no target. Adding it and the frames after that both lie within the
        // capture, so the message is caught whichever of them raises it.
        Assert.Contains("'kite' cannot be placed", CaptureLog(() =>
        {
            World.Add(lost);
            Play(0.05f);
        }));
    }
}
