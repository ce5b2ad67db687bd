using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the ready-made UI tweens, with the game paused.</summary>
public class UIEffectTests : GameTest
{
    readonly Label label = new(Text.Plain("<b>Hello</b>")) { Components = [new SpriteRenderer()] };

    public UIEffectTests()
    {
        World.Add(new Canvas { Children = [label] });
        Clock.Scale = 0;            // UI tweens run in unscaled time
    }

    SpriteRenderer Sprite => label.Get<SpriteRenderer>()!;

    [Theory]
    [InlineData("fade")]
    [InlineData("sprite")]
    [InlineData("bounce")]
    public void An_entrance_hides_at_once_and_activates_after_its_delay_and_an_exit_deactivates_at_its_end(
        string effect)
    {
        label.Active = false;
        _ = effect switch
        {
            "fade" => label.FadeIn(1, delay: 1),
            "sprite" => Sprite.FadeIn(1, delay: 1),
            _ => label.BounceIn(1, delay: 1),
        };
        Assert.Equal((0, false), (Visibility(), label.Active));
        Play(1.1f);
        Assert.True(label.Active);
        Play(1);
        Assert.Equal(1, Visibility());
        _ = effect switch { "fade" => label.FadeOut(1), "sprite" => Sprite.FadeOut(1), _ => label.BounceOut(1) };
        Play(0.9f);
        Assert.True(label.Active);
        Play(0.2f);
        Assert.Equal((0, false), (Visibility(), label.Active));

        float Visibility() => label.Alpha * Sprite.Colour.A * label.LocalScale.X;
    }

    [Fact]
    public void A_fade_in_works_while_the_parent_is_faded_out_and_overrides_an_earlier_fade_out()
    {
        label.Canvas!.FadeOut(0, turnOffAfter: false);
        label.FadeOut(1);
        label.FadeIn(0.5f);
        Play(1.1f);
        Assert.Equal((1, true), (label.Alpha, label.Active));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_refusal_can_be_seen_also_with_little_motion_and_leaves_no_trace_when_repeated(bool isMotionReduced)
    {
        UIMotion.IsReduced = isMotionReduced;
        var refusal = new Refusal(label);
        refusal.Play();
        Play(0.05f);
        Assert.Equal((isMotionReduced, !isMotionReduced), (label.Alpha < 0.9f, label.LocalAngles.Z != 0));

        refusal.Play();
        Play(1);
        Assert.Equal((1, default), (label.Alpha, label.LocalAngles));
    }

    [Fact]
    public void Tags_take_no_time_when_a_text_is_revealed_but_do_when_it_is_concealed()
    {
        label.RevealText(speed: 10);
        Play(0.35f);
        Assert.Equal(3, label.VisibleCharacters);
        Play(0.2f);
        Assert.Equal(Label.AllCharacters, label.VisibleCharacters);
        label.ConcealText(speed: 10);
        Play(0.85f);
        Assert.Equal(3, label.VisibleCharacters);
    }

    [Fact]
    public void Bounce_and_shake_restore_scale_and_rotation()
    {
        label.Bounce(0.5f);
        label.Shake(new(0, 0, 20), 0.1f);
        Play(0.03f);
        Assert.True(label.LocalScale.X != 1 && label.LocalAngles.Z != 0);
        Play(0.1f);
        Assert.Equal((Vector3.One, Vector3.Zero), (label.LocalScale, label.LocalAngles));
    }

    [Fact]
    public void A_bounce_to_another_size_ends_there()
    {
        label.BounceTo(new(2), 0.5f);
        Play(0.2f);
        Assert.InRange(label.LocalScale.X, 1, 1.9f);
        Play(0.4f);
        Assert.Equal(new(2), label.LocalScale);
    }

    [Fact]
    public void Scaling_lasts_distance_over_speed_and_deactivation_waits_for_its_delay()
    {
        var growing = label.Scale(new(3, 1, 1), speed: 4);
        label.SetInactiveDelayed(0.5f);
        Play(0.45f);
        Assert.Equal((false, true), (growing.IsDone, label.Active));
        Play(0.1f);
        Assert.Equal((3, false), (label.LocalScale.X, label.Active));
    }
}
