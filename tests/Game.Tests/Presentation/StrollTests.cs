using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class StrollTests : GameTest
{
    [Fact]
    public void Feet_stand_still_on_the_ground_while_somebody_walks_over_it()
    {
        const int Cycle = 45, Standing = 18;            // frames of one double step, and of a foot on the ground
        Rng.Source = new Random(3);
        var animator = new Animator(Workshop.Clips, new AnimationLayer("legs", static (animator, _) => animator.Is(Stroll.Walk) ? Stroll.Walk : "idle"));
        var stroll = new Stroll([new(-9, 0, 2), new(9, 0, 2)], default, Quaternion.Identity);
        World.Add(new SceneObject { Components = [.. stroll.Paths] });
        var walker = World.Add(new SceneObject { Components = [animator, stroll] });
        int foot = Skeleton.Find("footL");
        for (int i = 0; i < 100; i++) Frame.Step(0.02f);
        var places = new List<Vector3>();
        for (int i = 0; i < 3 * Cycle; i++)
        {
            Frame.Step(0.02f);
            places.Add(animator.PlaceOf(foot).Translation with { Y = 0 });
        }
        var slides = places.Zip(places.Skip(Standing), Vector3.Distance).Chunk(Cycle).Where(static cycle => cycle.Length == Cycle);
        Assert.All(slides, static cycle => Assert.InRange(cycle.Min(), 0, 0.03f));       // metres, while the body moves on by a third of one
    }

    [Fact]
    public void Who_comes_by_stays_for_a_while_and_goes_on()
    {
        var stroll = new Stroll([new(-4, 0, 0), new(0, 0, 1), new(4, 0, 0)], new(0, 0, 1), Quaternion.Identity);
        var animator = new Animator(Workshop.Clips, new AnimationLayer("legs", static (_, _) => "idle"));
        World.Add(new SceneObject { Components = [.. stroll.Paths] });
        var walker = World.Add(new SceneObject { Components = [animator, stroll] });
        int stood = 0;
        for (int i = 0; i < 600 && walker.Position.X < 3.9f; i++)
        {
            Frame.Step(0.05f);
            if (Vector3.Distance(walker.Position, new(0, 0, 1)) < 0.05f && !animator.Is(Stroll.Walk)) stood++;
        }
        Assert.InRange(stood * 0.05f, 4, 15);
        Assert.True(walker.Position.X > 3.8f);
    }
}
