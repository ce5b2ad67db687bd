using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class PersonTests : GameTest
{
    static readonly Vector3[] upTheSteps = [new(-3, 0, 0), new(0, 0, 0), new(0, 0.55f, 1.2f), new(0, 0.59f, 3)];

    static Person Make(string recipe) => new(recipe, ModelLibrary.Moods.CreateMood("noon", "autumn", "rain"));

    static Person SetOut(Person walker, Vector3[] points, Vector3 stay = default)
    {
        Rng.Source = new Random(3);
        walker.LocalPosition = stay;
        walker.Add(new RouteWalker(World.Add(new WalkRoute(points))));
        return World.Add(walker);
    }

    static void Until(Func<bool> isSo)
    {
        for (int i = 0; i < 3000 && !isSo(); i++) Frame.Step(0.02f);
        Assert.True(isSo());
    }

    static string Doing(Person person) => string.Join(' ', person.Animator.Layers.Select(layer => layer.State).Where(state => state != ""));

    /// <summary>Metres from one side of the umbrella to the other.</summary>
    static float Spread(Person person) => Vector3.TransformNormal(new(1.2f, 0, 0), person.Animator.BoneToWorld(Skeleton.IndexOf("canopy"))).Length();

    [Fact]
    public void Somebody_idles_browses_reacts_and_walks_as_told()
    {
        var ada = World.Add(Make("ada"));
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
            return Doing(ada);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.8f)]                                  // a child
    public void Feet_stand_still_on_the_ground_while_somebody_walks_over_it(float size)
    {
        const int Cycle = 45, Standing = 18;            // frames of one double step, and of a foot on the ground
        var walker = Make("pim");
        walker.LocalScale = new(size);
        SetOut(walker, [new(-50, 0, 2), new(50, 0, 2)]);
        int foot = Skeleton.IndexOf("footL");
        Play(2);
        var places = new List<Vector3>();
        for (int i = 0; i < 3 * Cycle; i++)
        {
            Frame.Step(0.02f);
            places.Add(walker.Animator.BoneToWorld(foot).Translation with { Y = 0 });
        }
        var slides = places.Zip(places.Skip(Standing), Vector3.Distance).Chunk(Cycle).Where(static cycle => cycle.Length == Cycle);
        Assert.All(slides, static cycle => Assert.InRange(cycle.Min(), 0, 0.03f));       // metres, while the body moves on by a third of one
    }

    [Fact]
    public void Who_comes_by_stays_for_a_while_goes_on_and_comes_back_without_a_jump()
    {
        var walker = SetOut(Make("ada"), [new(-4, 0, 0), new(0, 0, 1), new(4, 0, 0)], stay: new(0, 0, 1));
        var rests = new List<float>();
        for (int i = 0; i < 4000 && rests.Count < 5; i++)
        {
            var (before, speed) = (walker.Position, walker.Speed);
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
        var walker = Make("ada umbrella");
        walker.Pose = ["idle", "browse"];
        SetOut(walker, upTheSteps, stay: upTheSteps[^1]);
        Until(() => walker.Position.Y > 0);
        Assert.Equal(1.2f, Spread(walker), 0.01f);
        Until(() => walker.Position.Y > 0.55f);
        Assert.InRange(Spread(walker), 0, 0.2f);
        Until(() => Doing(walker) == "idle browse umbrella-fold");
        Until(() => walker.Position.Y < 0.15f);
        Assert.InRange(Spread(walker), 0, 0.2f);
        Until(() => walker.Position.X < -1.5f);
        Assert.Equal(1.2f, Spread(walker), 0.01f);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 10));
    }

    [Fact]
    public void Other_volumes_are_nothing_to_an_umbrella()
    {
        var puddle = World.Add(new SceneObject { Components = [new BoxCollider { IsTrigger = true }] });
        var ada = World.Add(Make("ada umbrella"));
        Play(0.1f);
        puddle.Destroy();
        Play(1);
        Assert.Equal("idle umbrella", Doing(ada));
    }
}
