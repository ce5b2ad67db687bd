using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests the bodies that are built from the shipped looks: parts, colours, bags, umbrellas and bones.
/// </summary>
public sealed class CharacterVisualizationTests(NavigationFixture fixture) : CharacterTest(fixture)
{
    [Fact]
    public void Every_shipped_look_has_one_head_and_at_most_one_thing_in_the_right_hand()
    {
        string[] inRightHand = ["part_Umbrella", "part_Tome", "part_Basket", "part_WalkingStick"];
        SetWeather(Weather.Rain);
        foreach (var kind in CMSManager.GetAtomsOfType<VisitorTemplate>().Where(static kind => !kind.IsCharacter))
        {
            for (int i = 0; i < 40; i++)
            {
                var stack = kind.VisualizationTemplate!.GenerateVisStack(kind);
                string[] parts = [.. stack.bodyParts.Select(static part => part.prefab!.name)];
                Assert.Single(parts, static part => part.StartsWith("part_Head", StringComparison.Ordinal));
                Assert.InRange(parts.Count(inRightHand.Contains), 0, 1);
                Assert.Equal(parts.Length, parts.Distinct().Count());
                Assert.Equal(1, stack.hair.A * stack.primarySkin.A);
            }
        }
    }

    [Fact]
    public void A_look_without_a_prefab_spawns_nobody()
    {
        Log.OnLine += Record;
        Assert.Null(VisitorBody.Spawn(new(), stage));
        Log.OnLine -= Record;

        Assert.Contains("No visitor prefab assigned", Assert.Single(log));
        Assert.Empty(stage.Children);

        void Record(LogLevel level, string line) => log.Add(line);
    }

    [Fact]
    public void All_parts_become_one_mesh_in_the_colours_of_the_look_which_is_freed_with_the_visitor()
    {
        var visitor = AddVisitor();
        game.Play(0.3f);
        Assert.Null(visitor.characterVisualization!.Body.Mesh);         // there is no window

        var body = Show(visitor);
        var stack = visitor.characterVisualization.Stack;
        var paints = body.Mesh!.Data.Vertices.Select(static vertex => (int)vertex.PaintIndex).ToHashSet();
        Assert.Single(visitor.Object.GetAll<Renderer>());
        Assert.All(
            [stack.primarySkin, stack.secondarySkin, stack.hair, Poet.preference01.ToColor()],
            (Colour colour) => Assert.Contains(PaintPalette.ToPaintIndex(colour), paints));

        visitor.Object.Destroy();
        Assert.Null(body.Mesh);
    }

    [Fact]
    public void A_part_may_have_the_same_colour_on_everybody()
    {
        var visitor = AddVisitor(new BodyPartColor { slots = ["scarf"], color = Colour.Red });
        Assert.Equal(Colour.Red, visitor.characterVisualization!.Parts[^1].Colours["scarf"]);
    }

    [Fact]
    public void A_bag_follows_the_colour_setting_of_its_genre_for_as_long_as_it_exists()
    {
        var visitor = AddVisitor();
        var bag = visitor.characterVisualization!.Parts.Single(static part => part.Prefab.name == "part_Tote");
        var setting = Poet.preference01.ToSettingID();

        setting.TrySetValue(Colour.Red);
        visitor.Object.Destroy();
        SettingsManager.Instance!.TryReset(setting);
        Assert.Equal(Colour.Red, bag.Colours["bag"]);
    }

    [Fact]
    public void The_bag_appears_with_the_first_book_and_swells_up_to_the_tenth()
    {
        var visitor = AddVisitor();
        Show(visitor);
        var widths = new List<float>();
        for (int books = 0; books <= 11; books++)
        {
            game.Play(0.5f);
            var bag = visitor.animator.BoneToWorld(Skeleton.IndexOf("bag"));
            widths.Add(MathF.Round(Vector3.TransformNormal(Vector3.UnitX, bag).Length(), 3));
            visitor.RaiseBought();
        }

        Assert.Equal(0, widths[0]);
        Assert.InRange(widths[1], 1, 1.3f);
        Assert.Equal(widths[..^1].Distinct().Order(), widths[..^1]);
        Assert.Equal(widths[10], widths[11]);
    }

    [Theory]
    [InlineData(Weather.Rain, 1, "umbrella")]
    [InlineData(Weather.Storm, 1, "umbrella")]
    [InlineData(Weather.Rain, 0.05f, "umbrella-folded")]
    [InlineData(Weather.Snow, 1, "umbrella-folded")]
    public void An_umbrella_is_open_in_the_rain_except_under_a_shelter(Weather weather, float density, string clip)
    {
        SetWeather(weather);
        ShaderManager.WeatherDensity = density;
        var visitor = AddVisitor(new UmbrellaBodyPart());
        var arm = visitor.animator.FindLayer(Person.UmbrellaLayer)!;
        Assert.Equal(clip, arm.State);

        Show(visitor);
        stage.Add(UmbrellaBodyPart.CreateShelter(new(new(-1), new(1))));
        game.Play(0.1f);
        Assert.StartsWith("umbrella-fold", arm.State);
    }

    [Theory]
    [InlineData(0, "excited")]
    [InlineData(1, "shrug")]
    [InlineData(2, "surprised")]
    [InlineData(3, "sad")]
    [InlineData(4, "angry")]
    public void A_visitor_walks_browses_asks_and_reacts(int emotion, string reaction)
    {
        var animator = AddVisitor().animator;
        animator.Set("walkSpeed", 1.2f);
        Assert.Equal("walk", After(0.1f));
        animator.Set(Person.ANIMATOR_SEARCHING, true);
        Assert.Equal("idle browse", After(0.1f));
        animator.SetTrigger(Person.ANIMATOR_ON_RECOMMENDATION_STARTED);
        Assert.Equal("idle ask", After(0.1f));
        animator.Set(Person.ANIMATOR_RECOMMENDATION_EMOTION, emotion);
        animator.SetTrigger(Person.ANIMATOR_ON_RECOMMENDED);
        Assert.Equal($"idle browse {reaction}", After(0.1f));
        Assert.Equal("idle browse", After(2.5f));

        string After(float seconds)
        {
            game.Play(seconds);
            var states = animator.Layers.SkipLast(1).Select(static layer => layer.State);
            return string.Join(' ', states.Where(static state => state != ""));
        }
    }

    [Theory]
    [InlineData(Person.WalkState, "skate")]
    [InlineData(Person.BrowseState, "read")]
    [InlineData("idle", "sit")]
    public void A_part_replaces_a_clip_of_its_own_visitor_only(string state, string clip)
    {
        var changed = AddInStep(state switch
        {
            Person.WalkState => new CharacterAnimationOverride { overrideWalkClip = clip },
            Person.BrowseState => new CharacterAnimationOverride { overrideBrowseClip = clip },
            _ => new CharacterAnimatorOverride { animatorOverrideController = { [state] = clip } },
        });
        var (expected, plain) = (AddInStep(), AddInStep());
        expected.animator.OverrideClip(state, ModelLibrary.Clips[clip]);

        Visitor[] visitors = [changed, expected, plain];
        foreach (var visitor in visitors) Show(visitor);
        foreach (var visitor in visitors)
        {
            visitor.animator.Rebind();
            visitor.animator.Set("walkSpeed", state is Person.WalkState ? 1.2f : 0);
            visitor.animator.Set(Person.ANIMATOR_SEARCHING, state is Person.BrowseState);
        }
        game.Play(0.8f);

        Assert.InRange(GetHandDistanceTo(expected), 0, 0.001f);
        Assert.True(GetHandDistanceTo(plain) > 0.02f);

        float GetHandDistanceTo(Visitor other) =>
            Vector3.Distance(PositionOf(changed, "handR"), PositionOf(other, "handR"));

        Visitor AddInStep(params CharacterPart[] extras)
        {
            FixRandomNumbers();
            return AddVisitor(extras);
        }
    }

    [Fact]
    public void A_scene_character_keeps_its_seeded_look_and_its_height_moves_the_head()
    {
        var scene = new CharacterSceneVisualization
        {
            visitorTemplate = Poet,
            seed = 9,
            localPostSteps = [new() { entries = [new SetHeight { minMaxHeight = new(2) }] }],
        };
        stage.Add(new SceneObject { LocalPosition = new(3, 1, 4), Components = [scene] });
        var first = scene.myInstance!;
        var bones = first.Get<BoneProvider>()!;
        Assert.InRange(Vector3.Distance(new(3, 2.88f, 4), bones.GetCenteredHeadPosition()), 0, 0.03f);
        Assert.Null(bones.GetBone("rig:head"));

        scene.Enabled = false;
        scene.Enabled = true;
        Assert.True(first.IsDestroyed);
        Assert.Equal(ColoursOf(first), ColoursOf(scene.myInstance!));

        static IEnumerable<Colour> ColoursOf(SceneObject root) =>
            root.Get<AnimatedCharacter>()!.characterVisualization!.Parts.SelectMany(part => part.Colours.Values);
    }

    [Fact]
    public void Rain_adds_an_umbrella_to_a_seeded_look_and_changes_nothing_else()
    {
        var umbrella = CMSManager.Get<BodyPart>("part_Umbrella");
        var dry = Generate(Weather.Sunny);
        var wet = Generate(Weather.Rain);
        Assert.Contains(wet, static look => look.HasUmbrella);
        Assert.Equal(dry.Select(static look => look.Body), wet.Select(static look => look.Body));

        (bool HasUmbrella, string Body)[] Generate(Weather weather)
        {
            SetWeather(weather);
            return [.. Enumerable.Range(1, 20).Select(GenerateOne)];
        }

        (bool, string) GenerateOne(int seed)
        {
            var look = new CharacterVisStack(seed) { template = Poet };
            Poet.VisualizationTemplate!.ApplyToStack(look);
            var parts = look.bodyParts.Select(static added => added.prefab!).ToList();
            bool hasUmbrella = parts.Remove(umbrella);
            return (hasUmbrella, $"{string.Join(' ', parts)}, {look.primarySkin}, {look.hair}, {look.height}");
        }
    }

    [Fact]
    public void A_number_of_the_game_fills_a_shape()
    {
        var person = stage.Add(new Person("ada", ModelLibrary.Moods.CreateMood("noon")));
        WrittenComponents.Attach<DynamicFloatToBlendShape>(person, """
            "_dynamicFloat": 0.5, "target": { "boneName": "bag", "fullScale": [3, 1, 1] }
            """);
        game.Play(0.05f);
        var bag = person.Animator.BoneToWorld(Skeleton.IndexOf("bag"));
        Assert.Equal(2, Vector3.TransformNormal(Vector3.UnitX, bag).Length(), 0.001f);
    }

    [Fact]
    public void Whoever_stands_in_a_scene_speaks_by_the_name_of_the_scenes_object()
    {
        var baker = WrittenComponents.Attach<CharacterSceneVisualization>(
            stage.Add(new SceneObject("Baker")), """
            "localPreSteps": [[{ "kind": "SetVisitorPrefab", "visitorPrefab": "prefab_Test" }]], "pose": ["sit"]
            """, """ { "kind": "VisitorPrefab", "name": "prefab_Test" }, """);
        Assert.Equal("sit", baker.animatorReference!.Layers[0].State);

        var line = new LocalizedLine("line:1", "Baker: Fresh rolls!", [], ["local"]);
        Assert.True(stage.GetInChildren<LocalDialogView>()!.CanPlay(line));
        Assert.Null(AddVisitor().Object.GetInChildren<LocalDialogView>());
    }

    [Fact]
    public void A_component_that_needs_the_body_of_somebody_in_a_scene_waits_until_it_is_there()
    {
        var spot = new SceneObject("Baker");
        WrittenComponents.Attach<AnimationBoolSetter>(spot, """ "boolName": "asleep" """);
        spot.Add(new CharacterSceneVisualization { visitorTemplate = Poet });
        stage.Add(spot);
        game.Play(0.05f);

        spot.Get<AnimationBoolSetter>()!.SetBool(true);
        Assert.True(spot.Get<CharacterSceneVisualization>()!.animatorReference!.GetBool("asleep"));
    }

    [Fact]
    public void Somebody_in_a_scene_can_be_painted_by_a_component_that_was_there_before()
    {
        var spot = stage.Add(new SceneObject("Baker"));
        WrittenComponents.Attach<PainterlyObject>(spot, """ "baseColor": "#0000FF" """);
        spot.Add(new CharacterSceneVisualization { visitorTemplate = Poet });
        game.Play(0.05f);
        Assert.Equal("#0000FF", spot.GetInChildren<Renderer>()!.Values?.GetColour("_BaseColor"));
    }

    [Fact]
    public void Components_that_work_on_somebody_in_a_scene_go_on_when_they_are_shown_for_the_first_time_and_again()
    {
        var baker = new SceneObject("Baker") { Active = false };
        var scene = new CharacterSceneVisualization { visitorTemplate = Poet };
        baker.Add(scene);
        var bell = new SceneObject("Bell");
        stage.Add(new SceneObject("Bakery") { Children = [bell, baker] });
        WrittenComponents.Attach<ClipLayer>(bell, """
            "animator": "Baker", "layer": "work", "parameters": { "Tired": ["sit"] }
            """);
        var setter = WrittenComponents.Attach<AnimationBoolSetter>(bell, """ "animator": "Baker", "boolName": "Tired" """);

        for (int i = 0; i < 2; i++)
        {
            baker.Active = true;
            setter.SetBool(true);
            game.Play(0.05f);
            Assert.Equal("sit", scene.animatorReference!.FindLayer("work")!.State);

            setter.SetBool(false);
            baker.Active = false;
            game.Play(0.05f);
        }
    }
}
