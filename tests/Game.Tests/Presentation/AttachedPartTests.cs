using System.Numerics;
using Engine;
using Xunit;
using static Game.Tests.WrittenComponents;

namespace Game.Tests;

/// <summary>Tests what content attaches for other components to use: motions, clips, particles and colliders.</summary>
public class AttachedPartTests : GameTest
{
    const string LidMotion = """
        { "kind": "PieceMotion", "name": "motion_Lid", "atZ": [[0, 0], [1, 2]], "turnY": [[0, 0], [1, 90]] },
        """;

    readonly SceneObject chest = World.Add(new SceneObject("chest") { LocalPosition = new(1, 0, 0) });

    [Fact]
    public void A_motion_plays_in_both_directions_from_where_it_is()
    {
        var lid = Attach<MotionTweens>(chest, """
            "motions": { "open": { "motion": "motion_Lid", "seconds": 2, "onDone": "chest.Tag open" } }
            """, LidMotion);
        lid.Play("open");
        Play(1);
        AssertPose(z: -1, turn: 45);
        lid.PlayBackwards("open");
        Play(0.5f);
        AssertPose(z: -0.5f, turn: 22.5f);
        Assert.Equal("", chest.Tag);

        lid.Play("open");
        Play(1.6f);
        AssertPose(z: -2, turn: 90);
        Assert.Equal("open", chest.Tag);
        lid.Restart("open");
        AssertPose(z: 0, turn: 0);

        void AssertPose(float z, float turn)
        {
            Assert.Equal(0, Vector3.Distance(new(1, 0, z), chest.LocalPosition), 0.03f);
            Assert.Equal(turn, MathF.Abs(chest.LocalAngles.Y), 1.5f);
        }
    }

    [Fact]
    public void A_motion_loops_until_it_is_stopped_and_waits_while_the_game_does()
    {
        var lid = Attach<MotionTweens>(chest, """
            "motions": { "bob": { "motion": "motion_Lid", "seconds": 1, "loops": true } }
            """, LidMotion);
        Assert.Contains("did you mean 'bob'?", CaptureLog(() => lid.Play("bop")));

        lid.Play("bob");
        Play(2.5f);
        Clock.Scale = 0;
        Play(0.3f);
        Assert.Equal(-1, chest.LocalPosition.Z, 0.05f);
        Clock.Scale = 1;
        lid.Pause();
        Play(0.3f);
        Assert.Equal(-1, chest.LocalPosition.Z, 0.05f);
    }

    [Fact]
    public void A_motion_can_begin_by_itself_whenever_its_object_appears()
    {
        _ = Attach<MotionTweens>(chest, """
            "motions": { "open": { "motion": "motion_Lid", "seconds": 2, "playWhenEnabled": true } }
            """, LidMotion);
        for (int appearance = 0; appearance < 2; appearance++)
        {
            Play(1);
            Assert.Equal(-1, chest.LocalPosition.Z, 0.05f);
            chest.Active = false;
            chest.Active = true;
            Assert.Equal(0, chest.LocalPosition.Z, 0.05f);
        }
    }

    [Fact]
    public void Parameters_of_an_animator_choose_the_clips_of_a_layer()
    {
        var person = World.Add(new Person("june", ModelLibrary.Moods.CreateMood("noon")));
        Attach<ClipLayer>(person, """
            "layer": "whims", "clip": "stride", "parameters": { "waves": ["shrug"], "page": ["read", "marvel"] }
            """);
        var layer = person.Animator.FindLayer("whims")!;
        AssertClip("stride");

        person.Animator.SetTrigger("waves");
        AssertClip("shrug");
        Play(2);
        AssertClip("stride");

        foreach (string clip in (string[])["read", "marvel", "read"])
        {
            person.Animator.Set("page", person.Animator.GetFloat("page") + 1);
            AssertClip(clip);
        }

        void AssertClip(string clip)
        {
            Play(0.05f);
            Assert.Equal(clip, layer.State);
        }
    }

    [Fact]
    public void A_clip_raises_the_events_that_it_calls()
    {
        var person = chest.Add(new Person());
        Attach<ModularEventCaller>(person, """
            "events": [ { "eventName": "step", "action": "chest.Tag trodden" } ]
            """);
        person.Speed = 1;
        Play(1);
        Assert.Equal("trodden", chest.Tag);
    }

    [Fact]
    public void An_emitter_takes_its_ranges_as_lists()
    {
        var emitter = Attach<ParticleEmitter>(chest, """
            "BurstCount": 20, "Duration": 0.1, "Lifetime": [0.5, 1], "Speed": [0, 0], "Colours": ["#FF0000", "white"],
            "Texture": "kit/panel-paper", "OnStopped": "chest.Active false"
            """);
        Play(0.4f);
        Assert.Equal((20, Colour.White), (emitter.Count, emitter.Colours.To));
        Play(0.4f);
        Assert.InRange(emitter.Count, 1, 19);
        Play(0.4f);
        Assert.False(chest.Active);
    }

    [Fact]
    public void Colliders_say_what_enters_them()
    {
        Attach<BoxCollider>(chest, """
            "IsTrigger": true, "Size": [2, 1, 1],
            "OnTriggerEntered": "chest.Tag full", "OnTriggerExited": "chest.Tag empty"
            """);
        var ball = World.Add(new SceneObject("ball") { LocalPosition = new(-1, 0, 0) });
        Attach<SphereCollider>(ball, """ "Radius": 0.9 """);
        Play(0.05f);
        Assert.Equal("", chest.Tag);

        var pole = ball.Add(new SceneObject());
        Attach<CapsuleCollider>(pole, """ "Height": 3, "Direction": 0 """);
        Play(0.05f);
        Assert.Equal("full", chest.Tag);
        pole.Active = false;
        Play(0.05f);
        Assert.Equal("empty", chest.Tag);
    }

    [Fact]
    public void An_object_can_show_a_picture_and_cast_the_soft_shadow_of_a_shape()
    {
        var sprite = Attach<SpriteRenderer>(chest, """ "Texture": "kit/panel-paper", "Colour": "#FF0000" """);
        var shadow = Attach<ProxyShadowSphere>(chest, """ "Radius": 0.3, "ActiveInQuality": "Always" """);
        Assert.Equal((Colour.Red, 0.3f), (sprite.Colour, shadow.Radius));
        Assert.True(Attach<ProxyShadowBox>(chest, """ "Size": [1, 2, 1], "IsCheap": true """).IsCheap);
        var lying = Attach<ProxyShadowCapsule>(chest, """ "Height": 2, "Direction": "XAxis" """);
        Assert.Equal(CapsuleDirection.XAxis, lying.Direction);
        Assert.NotNull(sprite.Texture);
        Assert.True(shadow.CanShow(ProxyShadowQualityFlag.LowQualityOnly));
    }
}
