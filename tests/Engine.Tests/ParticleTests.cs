using Xunit;

namespace Engine.Tests;

/// <summary>Tests particle emitters and kill volumes.</summary>
public class ParticleTests : EngineTest
{
    [Fact]
    public void An_emitter_spawns_and_moves_particles_and_reports_when_the_last_has_died()
    {
        var puff = new ParticleEmitter
        {
            BurstCount = 5,
            Rate = 20,
            Duration = 1,
            Lifetime = (0.5f, 0.5f),
            Speed = (2, 2),
        };
        puff.OnStopped += () => Record("gone");
        AssertRecords("", () => World.Add(new SceneObject { Components = [puff] }));
        AssertRecords("", () => Step(0.6f));
        Assert.InRange(puff.Count, 9, 11);              // ten spawn in half a second; those of the burst have died
        Assert.Equal(1, puff.Bounds.Max.Y, 0.2f);       // the distance that they cover in their lifetime

        puff.IsEmitting = false;
        AssertRecords("", () => Step(0.3f));
        Assert.InRange(puff.Count, 3, 5);               // the existing particles live on
        AssertRecords("gone", () => Step(0.3f));
    }

    [Fact]
    public void A_rotated_kill_volume_removes_the_particles_that_enter_it()
    {
        var roof = new BoxCollider { Size = new(9, 1, 9) };
        World.Add(new SceneObject
        {
            LocalPosition = new(0.3f, 1.7f, 0.1f),
            LocalAngles = new(7, 31, 3),
            Components = [roof],
        });
        var puff = new ParticleEmitter
        {
            BurstCount = 50,
            Lifetime = (9, 9),
            Speed = (20, 20),
            SpreadAngle = 10,
            KillVolume = roof,
        };
        World.Add(new SceneObject { Components = [puff] });

        Step(0.3f);

        Assert.Equal(0, puff.Count);
    }

    static void Step(float seconds)
    {
        for (float left = seconds; left > 0.01f; left -= 0.02f) Frame.Step(0.02f);
    }
}
