using System.Numerics;
using Xunit;

namespace Engine.Tests;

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

    /// <summary>A figure that does what the parameter says.</summary>
    static Animator Figure(params AnimationLayer[] layers)
    {
        var animator = new Animator(clips, layers);
        World.Add(new SceneObject("figure") { Components = [animator] });
        return animator;
    }

    static AnimationLayer Always(string clip) => new(clip, (_, _) => clip);

    /// <summary>How far forwards a bone is turned, in whole degrees: an arm that hangs down is at 0.</summary>
    static int Forwards(Animator animator, string bone)
    {
        var down = Vector3.TransformNormal(-Vector3.UnitY, animator.BoneToWorld(Skeleton.IndexOf(bone)));
        return (int)MathF.Round(MathF.Atan2(down.Z, -down.Y) * 180 / MathF.PI);
    }

    [Fact]
    public void Bones_have_the_order_that_meshes_count_on() => Assert.Equal(
        "Hips Spine Spine1 Spine2 Neck Head HeadTop_End " +
        "LeftShoulder LeftArm LeftForeArm LeftHand LeftHandThumb1 LeftHandThumb2 LeftHandThumb3 LeftHandThumb4 LeftHandIndex1 LeftHandIndex2 LeftHandIndex3 LeftHandIndex4 " +
        "RightShoulder RightArm RightForeArm RightHand RightHandThumb1 RightHandThumb2 RightHandThumb3 RightHandThumb4 RightHandIndex1 RightHandIndex2 RightHandIndex3 RightHandIndex4 " +
        "LeftUpLeg LeftLeg LeftFoot LeftToeBase LeftToe_End RightUpLeg RightLeg RightFoot RightToeBase RightToe_End",
        string.Join(' ', Skeleton.Names.Take(41)).Replace("rig:", ""));

    [Theory]
    [InlineData(0, 40, -40)]
    [InlineData(0.1f, 32, -32)]     // slow where it turns back
    [InlineData(0.25f, 0, 0)]
    [InlineData(0.5f, -40, 40)]
    [InlineData(0.9f, 32, -32)]
    [InlineData(3.5f, -40, 40)]
    public void A_mirrored_loop_swings_from_side_to_side(float seconds, int left, int right)
    {
        var animator = Figure(Always("swing"));
        animator.Advance(seconds);
        Assert.Equal((left, right), (Forwards(animator, "armL"), Forwards(animator, "armR")));
    }

    [Fact]
    public void Neighbours_need_not_move_in_step()
    {
        var late = Always("swing");
        late.CycleOffset = 0.5f;
        Assert.Equal((40, -40), (Forwards(Figure(Always("swing")), "armL"), Forwards(Figure(late), "armL")));
    }

    [Theory]
    [InlineData(0, -40, 40)]
    [InlineData(0.5f, -40, 65)]
    [InlineData(1, -40, 90)]
    public void A_later_layer_has_its_weight_on_the_bones_it_moves_and_on_no_others(float weight, int left, int right)
    {
        var wave = Always("wave");
        wave.Weight = weight;
        var animator = Figure(Always("swing"), wave);
        animator.Advance(0.5f);
        Assert.Equal((left, right), (Forwards(animator, "armL"), Forwards(animator, "armR")));
    }

    [Fact]
    public void Parameters_lead_from_one_movement_smoothly_to_the_next()
    {
        var body = new AnimationLayer("body", (animator, layer) => animator.ConsumeTrigger("Greet") ? "wave" : animator.GetBool("IsShy") ? "stand" : layer.State)
        {
            FadeSeconds = 0.2f,
        };
        body.OnStateChanged += (from, to) => Record($"{from} > {to}");
        var animator = Figure(body);
        animator.Set("IsShy", true);
        AssertRecords(" > stand", () => Frame.Step(0.1f));
        animator.Set("IsShy", false);
        animator.SetTrigger("Greet");
        AssertRecords("stand > wave", () => Frame.Step(0.1f));
        Assert.Equal(45, Forwards(animator, "armR"));
        AssertRecords("", () => Frame.Step(0.1f));
        Assert.Equal(90, Forwards(animator, "armR"));
        animator.Set("IsShy", true);
        animator.Rebind();                  // at once
        Assert.Equal(("stand", 0), (body.State, Forwards(animator, "armR")));
    }

    [Fact]
    public void A_new_movement_of_one_arm_does_not_hold_up_the_other()
    {
        var animator = Figure(Always("swing"), new("greeting", static (animator, _) => animator.GetBool("Greets") ? "wave" : "") { FadeSeconds = 1 });
        animator.Set("Greets", true);
        animator.Advance(0.5f);
        Assert.Equal((-40, 25), (Forwards(animator, "armL"), Forwards(animator, "armR")));
    }

    [Fact]
    public void One_figure_can_do_the_same_in_another_manner()
    {
        var (own, usual) = (Figure(Always("swing")), Figure(Always("swing")));
        own.OverrideClip("swing", clips["wave"]);
        Frame.Step(0.5f);
        Assert.Equal((90, 40), (Forwards(own, "armR"), Forwards(usual, "armR")));
        own.Rebind();
        Assert.Equal(90, Forwards(own, "armR"));
    }

    [Fact]
    public void Clips_call_out_once_when_they_come_by()
    {
        var animator = Figure(Always("swing"), Always("nod"));
        animator.OnClipEvent += Record;
        AssertRecords("step, nodded, step", () => { for (int i = 0; i < 15; i++) Frame.Step(0.1f); });
    }

    [Fact]
    public void An_attached_thing_is_on_its_bone_before_late_updates_look_for_it()
    {
        var hat = new SceneObject("hat") { Components = [new BoneAttachment("rig:Head") { Offset = new(0, 0.5f, 0) }] };
        var animator = Figure(Always("nod"));
        animator.Object.Add(hat);
        animator.Object.Position = new(3, 0, 0);
        Frame.Step(0.5f);
        Assert.Equal(3, hat.Position.X, 0.001f);
        Assert.Equal(0.5f * MathF.Sin(20 * MathF.PI / 180), hat.Position.Z, 0.001f);
    }

    [Fact]
    public void A_figure_can_move_while_the_game_is_paused()
    {
        var animator = Figure(Always("swing"));
        Clock.Scale = 0;
        Frame.Step(0.5f);
        Assert.Equal(40, Forwards(animator, "armL"));
        animator.UsesScaledTime = false;
        Frame.Step(0.5f);
        Assert.Equal(-40, Forwards(animator, "armL"));
    }

    [Fact]
    public void Moving_figures_costs_no_memory()
    {
        var animator = Figure(Always("swing"), Always("nod"));
        Assert.Equal(0, Allocations.Measure(() => animator.Advance(0.01f), calls: 100));
    }

    [Theory]
    [InlineData("clip a 1\nkey 2", "test.txt(2): the key is outside of the clip, which lasts 1 s")]
    [InlineData("clip a 1 loop\nkey 1", "test.txt(2): a loop ends as it begins, so this is key 0")]
    [InlineData("clip a 1\narmL 3 loop", "test.txt(2): 'loop' does nothing for 'armL', which takes: at, scale")]
    [InlineData("clip a 1\nkey 0\namrL 3", "test.txt(3): there is no bone called 'amrL': did you mean 'armL'?")]
    [InlineData("clip a 1\nkey 0\narmL 3\narmL 4", "test.txt(4): 'armL' has two places at 0")]
    [InlineData("clip a 1\nkey 0\nclip b\narmL 3", "test.txt(1): nothing happens in this clip")]
    [InlineData("clip a 1 lop", "test.txt(1): 'lop' means nothing here: did you mean 'loop'?")]
    public void A_mistake_in_a_clip_names_its_line(string text, string message) =>
        Assert.Equal(message, Assert.Throws<ContentError>(() => new ClipLibrary([("test.txt", text)])).Message);
}
