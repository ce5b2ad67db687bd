using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests animated characters, their walking and their umbrellas.</summary>
public class PersonTests : GameTest
{
    static readonly Vector3[] upTheSteps = [new(-3, 0, 0), new(0, 0, 0), new(0, 0.55f, 1.2f), new(0, 0.59f, 3)];

    static Person CreatePerson(string recipe) => new(recipe, ModelLibrary.Moods.CreateMood("noon", "autumn", "rain"));

    static Person StartWalking(Person walker, Vector3[] points, Vector3 stop = default)
    {
        Rng.Source = new Random(3);
        walker.LocalPosition = stop;
        walker.Add(new RouteWalker(World.Add(new WalkRoute(points))));
        return World.Add(walker);
    }

    static void StepUntil(Func<bool> condition)
    {
        for (int i = 0; i < 3000 && !condition(); i++) Frame.Step(0.02f);
        Assert.True(condition());
    }

    static string PlayingClips(Person person) =>
        string.Join(' ', person.Animator.Layers.Select(layer => layer.State).Where(state => state != ""));

    /// <summary>Returns the width of a character's umbrella, in metres.</summary>
    static float UmbrellaWidth(Person person) =>
        Vector3.TransformNormal(new(1.2f, 0, 0), person.Animator.BoneToWorld(Skeleton.IndexOf("canopy"))).Length();

    [Fact]
    public void A_person_plays_pose_reaction_and_walk_clips_as_set()
    {
        var ada = World.Add(CreatePerson("ada"));
        Assert.Equal("idle", After(0.1f));
        ada.Pose = ["idle", "browse"];
        ada.React("shrug");
        ada.React("shrug");
        Assert.Equal("idle browse shrug", After(3));
        Assert.Equal("idle browse", After(1));
        ada.Speed = 1;
        ada.React("sad");
        Assert.Equal("walk", After(1));
        ada.Speed = 0;
        Assert.Equal("idle browse sad", After(1));

        string After(float seconds)
        {
            Play(seconds);
            return PlayingClips(ada);
        }
    }

    [Fact]
    public void A_baked_person_keeps_the_pose_as_rigid_scenery_in_the_chosen_colour()
    {
        var ada = CreatePerson("ada");
        ada.Pose = ["idle", "browse"];
        ada.Add(new PainterlyObject { baseColor = { color = "#9C2B35" } });
        World.Add(ada);
        Play(0.5f);
        int handBone = Skeleton.IndexOf("handL");
        var hand = ada.Animator.BoneToWorld(handBone).Translation;

        WrittenComponents.Attach<BakeSkinnedMeshWhenEnabled>(ada, """ "applyColorToBakedVertices": true """);
        var figure = ada.Get<MeshRenderer>()!;
        Assert.InRange(GetDistanceFromHand(figure.Mesh!), 0, 0.1f);
        Assert.InRange(GetDistanceFromHand(ada.Mesh!), 0.2f, 2);
        Assert.All(figure.Mesh!.Data.Tints, static tint => Assert.Equal("#9C2B35", tint.BaseColour));
        Assert.Equal(figure.Mesh.Data.Vertices.Count, figure.Mesh.Data.Tints.Count);

        Assert.False(ada.Get<SkinnedRenderer>()!.Enabled || ada.Animator.Enabled);
        ada.Active = false;
        ada.Active = true;
        Assert.Single(ada.GetAll<MeshRenderer>());

        float GetDistanceFromHand(Mesh mesh) =>
            mesh.Data.Vertices.Where(vertex => vertex.Bone == handBone)
                .Min(vertex => Vector3.Distance(vertex.Position, hand));
    }

    [Fact]
    public void A_hand_holds_what_content_names_and_reaches_over_to_the_next()
    {
        SceneObject rail = new("rail") { LocalPosition = new(0.3f, 0.8f, 0.2f) }, bell = new("bell");
        bell.LocalPosition = new(0.1f, 0.9f, 0.3f);
        var ada = CreatePerson("ada");
        World.Add(new SceneObject { Children = [ada, rail, bell] });
        WrittenComponents.Attach<BodyPartIK>(ada, """ "limb": "RightHand", "target": "rail", "weight": 1 """);
        WrittenComponents.Attach<EnableDisableListener>(
            rail, """ "onDisable": "person.BodyPartIK.SetTargetSmooth bell" """);
        Play(0.1f);
        Assert.Equal(0, GetHandDistance(rail), 0.01f);

        rail.Active = false;
        Play(0.1f);
        Assert.Equal(0, GetHandDistance(bell), 0.01f);

        float GetHandDistance(SceneObject target) =>
            Vector3.Distance(target.Position, ada.Animator.BoneToWorld(Skeleton.IndexOf("handR")).Translation);
    }

    [Fact]
    public void Legs_walk_while_something_moves_a_person()
    {
        var ada = CreatePerson("ada");
        ada.Add(new MovedLegs(ada));
        World.Add(new SceneObject { Children = [ada, new("door") { LocalPosition = new(0, 0, 1) }] });
        WrittenComponents.Attach<MoveToOrFromPosition>(ada, """ "point": "door" """);
        Play(0.5f);
        Assert.Equal("walk", PlayingClips(ada));
        Play(0.7f);
        Assert.Equal("idle", PlayingClips(ada));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.8f)]                                  // a child
    public void Feet_do_not_slide_while_a_person_walks(float size)
    {
        const int Cycle = 45;                           // frames of one walk cycle
        const int Stance = 18;                          // frames for which a foot is on the ground
        var walker = CreatePerson("pim");
        walker.LocalScale = new(size);
        StartWalking(walker, [new(-50, 0, 2), new(50, 0, 2)]);
        int foot = Skeleton.IndexOf("footL");
        Play(2);
        var positions = new List<Vector3>();
        for (int i = 0; i < 3 * Cycle; i++)
        {
            Frame.Step(0.02f);
            positions.Add(walker.Animator.BoneToWorld(foot).Translation with { Y = 0 });
        }

        // A foot may slide 3 cm while the body moves on by a third of a metre.
        var slides = positions.Zip(positions.Skip(Stance), Vector3.Distance)
            .Chunk(Cycle)
            .Where(static cycle => cycle.Length == Cycle);
        Assert.All(slides, static cycle => Assert.InRange(cycle.Min(), 0, 0.03f));
    }

    [Fact]
    public void A_walker_pauses_at_the_stop_and_at_both_ends_and_never_jumps()
    {
        var walker = StartWalking(CreatePerson("ada"), [new(-4, 0, 0), new(0, 0, 1), new(4, 0, 0)], stop: new(0, 0, 1));
        var rests = new List<float>();
        for (int i = 0; i < 4000 && rests.Count < 5; i++)
        {
            var before = walker.Position;
            float speed = walker.Speed;
            Frame.Step(0.05f);
            Assert.InRange(Vector3.Distance(before, walker.Position), 0, 0.05f);
            if (walker.Speed == 0 && speed > 0) rests.Add(MathF.Round(walker.Position.X, 2));
        }
        Assert.Equal([0, 4, 0, -4, 0], rests);
    }

    [Fact]
    public void An_umbrella_is_folded_on_the_steps_and_opened_again_below_them()
    {
        World.Add(UmbrellaHandler.CreateOpenGroundTrigger(new(new(-9, 0, -9), new(9, 0, 9))));
        var walker = CreatePerson("ada umbrella");
        walker.Pose = ["idle", "browse"];
        StartWalking(walker, upTheSteps, stop: upTheSteps[^1]);
        StepUntil(() => walker.Position.Y > 0);
        Assert.Equal(1.2f, UmbrellaWidth(walker), 0.01f);
        StepUntil(() => walker.Position.Y > 0.55f);
        Assert.InRange(UmbrellaWidth(walker), 0, 0.2f);
        StepUntil(() => PlayingClips(walker) == "idle browse umbrella-fold");
        StepUntil(() => walker.Position.Y < 0.15f);
        Assert.InRange(UmbrellaWidth(walker), 0, 0.2f);
        StepUntil(() => walker.Position.X < -1.5f);
        Assert.Equal(1.2f, UmbrellaWidth(walker), 0.01f);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 10));
    }

    [Fact]
    public void An_umbrella_ignores_other_trigger_volumes()
    {
        var puddle = World.Add(new SceneObject { Components = [new BoxCollider { IsTrigger = true }] });
        var ada = World.Add(CreatePerson("ada umbrella"));
        Play(0.1f);
        puddle.Destroy();
        Play(1);
        Assert.Equal("idle umbrella", PlayingClips(ada));
    }
}
