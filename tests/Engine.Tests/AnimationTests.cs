using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests skeletal animation: clips, layers, crossfades and events.</summary>
public class AnimationTests : EngineTest
{
    static readonly ClipLibrary clips = new([("test.txt", """
        clip stand
        armL 0
        armR 0

        clip swing 1 loop mirrored      # an arm goes forwards, then the other
        key 0
          armL -40
        key .25
          call step
        key .5
          armL 40

        clip wave
        armR -90

        clip nod .5
        key 0
          head 0
        key .5
          head 20
          call nodded
        """)]);

    /// <summary>Adds an object with an animator of the given layers to the world.</summary>
    static Animator Animate(params AnimationLayer[] layers)
    {
        var animator = new Animator(clips, layers);
        World.Add(new SceneObject("figure") { Components = [animator] });
        return animator;
    }

    static AnimationLayer Always(string clip) => new(clip, (_, _) => clip);

    /// <summary>Returns a bone's forward swing in whole degrees; an arm that hangs down is at 0.</summary>
    static int SwingOf(Animator animator, string bone)
    {
        var down = Vector3.TransformNormal(-Vector3.UnitY, animator.BoneToWorld(Skeleton.IndexOf(bone)));
        return (int)MathF.Round(MathF.Atan2(down.Z, -down.Y) * 180 / MathF.PI);
    }

    [Fact]
    public void The_first_41_bones_keep_their_order() => Assert.Equal(
        "Hips Spine Spine1 Spine2 Neck Head HeadTop_End " +
        "LeftShoulder LeftArm LeftForeArm LeftHand LeftHandThumb1 LeftHandThumb2 LeftHandThumb3 LeftHandThumb4 " +
        "LeftHandIndex1 LeftHandIndex2 LeftHandIndex3 LeftHandIndex4 " +
        "RightShoulder RightArm RightForeArm RightHand " +
        "RightHandThumb1 RightHandThumb2 RightHandThumb3 RightHandThumb4 " +
        "RightHandIndex1 RightHandIndex2 RightHandIndex3 RightHandIndex4 " +
        "LeftUpLeg LeftLeg LeftFoot LeftToeBase LeftToe_End RightUpLeg RightLeg RightFoot RightToeBase RightToe_End",
        string.Join(' ', Skeleton.Names.Take(41)).Replace("rig:", ""));

    [Theory]
    [InlineData(0, 40, -40)]
    [InlineData(0.1f, 32, -32)]     // eased near the turning point
    [InlineData(0.25f, 0, 0)]
    [InlineData(0.5f, -40, 40)]
    [InlineData(0.9f, 32, -32)]
    [InlineData(3.5f, -40, 40)]
    public void A_mirrored_loop_swings_from_side_to_side(float seconds, int left, int right)
    {
        var animator = Animate(Always("swing"));
        animator.Advance(seconds);
        Assert.Equal((left, right), (SwingOf(animator, "armL"), SwingOf(animator, "armR")));
    }

    [Fact]
    public void A_cycle_offset_shifts_the_phase_of_a_loop()
    {
        var late = Always("swing");
        late.CycleOffset = 0.5f;
        Assert.Equal((40, -40), (SwingOf(Animate(Always("swing")), "armL"), SwingOf(Animate(late), "armL")));
    }

    [Theory]
    [InlineData(0, -40, 40)]
    [InlineData(0.5f, -40, 65)]
    [InlineData(1, -40, 90)]
    public void A_later_layer_is_blended_by_its_weight_on_its_own_bones_only(float weight, int left, int right)
    {
        var wave = Always("wave");
        wave.Weight = weight;
        var animator = Animate(Always("swing"), wave);
        animator.Advance(0.5f);
        Assert.Equal((left, right), (SwingOf(animator, "armL"), SwingOf(animator, "armR")));
    }

    [Fact]
    public void Parameters_cause_transitions_with_a_crossfade()
    {
        var body = new AnimationLayer("body", ChooseState) { FadeSeconds = 0.2f };
        body.OnStateChanged += (from, to) => Record($"{from} > {to}");
        var animator = Animate(body);
        animator.Set("IsShy", true);
        AssertRecords(" > stand", () => Frame.Step(0.1f));

        animator.Set("IsShy", false);
        animator.SetTrigger("Greet");
        AssertRecords("stand > wave", () => Frame.Step(0.1f));
        Assert.Equal(45, SwingOf(animator, "armR"));
        AssertRecords("", () => Frame.Step(0.1f));
        Assert.Equal(90, SwingOf(animator, "armR"));

        animator.Set("IsShy", true);
        animator.Rebind();                  // without a crossfade
        Assert.Equal(("stand", 0), (body.State, SwingOf(animator, "armR")));

        static string ChooseState(Animator animator, AnimationLayer layer)
        {
            if (animator.ConsumeTrigger("Greet")) return "wave";
            return animator.GetBool("IsShy") ? "stand" : layer.State;
        }
    }

    [Fact]
    public void A_crossfade_on_one_arm_does_not_affect_the_other()
    {
        var greeting = new AnimationLayer("greeting", static (animator, _) => animator.GetBool("Greets") ? "wave" : "")
        {
            FadeSeconds = 1,
        };
        var animator = Animate(Always("swing"), greeting);
        animator.Set("Greets", true);
        animator.Advance(0.5f);
        Assert.Equal((-40, 25), (SwingOf(animator, "armL"), SwingOf(animator, "armR")));
    }

    [Fact]
    public void A_clip_override_affects_only_its_own_animator()
    {
        var overridden = Animate(Always("swing"));
        var usual = Animate(Always("swing"));
        overridden.OverrideClip("swing", clips["wave"]);
        Frame.Step(0.5f);
        Assert.Equal((90, 40), (SwingOf(overridden, "armR"), SwingOf(usual, "armR")));
        overridden.Rebind();
        Assert.Equal(90, SwingOf(overridden, "armR"));
    }

    [Fact]
    public void A_clip_event_is_raised_once_each_time_playback_passes_it()
    {
        var animator = Animate(Always("swing"), Always("nod"));
        animator.OnClipEvent += Record;
        AssertRecords("step, nodded, step, step", () =>
        {
            for (int i = 0; i < 15; i++) Frame.Step(0.1f);
        });
    }

    [Fact]
    public void An_attachment_follows_its_bone_within_the_same_frame()
    {
        var hat = new SceneObject("hat") { Components = [new BoneAttachment("rig:Head") { Offset = new(0, 0.5f, 0) }] };
        var animator = Animate(Always("nod"));
        animator.Object.Add(hat);
        animator.Object.Position = new(3, 0, 0);
        Frame.Step(0.5f);
        Assert.Equal(3, hat.Position.X, 0.001f);
        Assert.Equal(0.5f * MathF.Sin(20 * MathF.PI / 180), hat.Position.Z, 0.001f);
    }

    [Fact]
    public void An_animator_on_unscaled_time_plays_while_the_game_is_paused()
    {
        var animator = Animate(Always("swing"));
        Clock.Scale = 0;
        Frame.Step(0.5f);
        Assert.Equal(40, SwingOf(animator, "armL"));
        animator.UsesScaledTime = false;
        Frame.Step(0.5f);
        Assert.Equal(-40, SwingOf(animator, "armL"));
    }

    [Fact]
    public void Advancing_an_animator_allocates_nothing()
    {
        var animator = Animate(Always("swing"), Always("nod"));
        Assert.Equal(0, Allocations.Measure(() => animator.Advance(0.01f), calls: 100));
    }

    [Theory]
    [InlineData("clip a 1\nkey 2", "test.txt(2): the key is outside of the clip, which lasts 1 s")]
    [InlineData("clip a 1 loop\nkey 1", "test.txt(2): the end of a looping clip is its start: write this key at 0")]
    [InlineData("clip a 1\narmL 3 loop", "test.txt(2): 'loop' is not a modifier of 'armL', which takes: at, scale")]
    [InlineData("clip a 1\nkey 0\namrL 3", "test.txt(3): there is no bone called 'amrL': did you mean 'armL'?")]
    [InlineData("clip a 1\nkey 0\narmL 3\narmL 4", "test.txt(4): 'armL' has two keyframes at 0")]
    [InlineData("clip a 1\nkey 0\nclip b\narmL 3", "test.txt(1): this clip has no keyframes or events")]
    [InlineData("clip a 1 lop", "test.txt(1): 'lop' is not expected here: did you mean 'loop'?")]
    public void A_mistake_in_a_clip_names_its_line(string text, string message) =>
        Assert.Equal(message, Assert.Throws<ContentError>(() => new ClipLibrary([("test.txt", text)])).Message);
}
