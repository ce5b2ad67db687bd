using Xunit;

namespace Engine.Tests;

public class ParticleTests : EngineTest
{
    [Fact]
    public void A_puff_flies_ends_and_says_so()
    {
        var puff = new ParticleEmitter { BurstCount = 5, Rate = 20, Duration = 1, Lifetime = (0.5f, 0.5f), Speed = (2, 2) };
        puff.OnStopped += () => Record("gone");
        AssertRecords("", () => World.Add(new SceneObject { Components = [puff] }));
        AssertRecords("", () => Step(0.6f));
        Assert.InRange(puff.Count, 9, 11);              // ten are born in half a second, those of the burst are gone
        Assert.Equal(1, puff.Bounds.Max.Y, 0.2f);      // as far as they fly in that time
        puff.IsEmitting = false;
        AssertRecords("", () => Step(0.3f));
        Assert.InRange(puff.Count, 3, 5);               // those fly on
        AssertRecords("gone", () => Step(0.3f));
    }

    [Fact]
    public void They_end_in_a_collider_however_it_stands()
    {
        var roof = new BoxCollider { Size = new(9, 1, 9) };
        World.Add(new SceneObject { LocalPosition = new(0.3f, 1.7f, 0.1f), LocalAngles = new(7, 31, 3), Components = [roof] });
        var puff = new ParticleEmitter { BurstCount = 50, Lifetime = (9, 9), Speed = (20, 20), SpreadAngle = 10, KillVolume = roof };
        World.Add(new SceneObject { Components = [puff] });
        Step(0.3f);
        Assert.Equal(0, puff.Count);
    }

    static void Step(float seconds)
    {
        for (float left = seconds; left > 0.01f; left -= 0.02f) Frame.Step(0.02f);
    }
}
