using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class EffectTests : GameTest
{
    readonly Label label = new(Text.Plain("<b>Hello</b>")) { Components = [new SpriteRenderer()] };

    public EffectTests()
    {
        World.Add(new Canvas { Children = [label] });
        Clock.Scale = 0;            // the interface does not care
    }

    SpriteRenderer Sprite => label.Get<SpriteRenderer>()!;

    [Theory]
    [InlineData("fade")]
    [InlineData("sprite")]
    [InlineData("bounce")]
    public void What_comes_is_unseen_at_once_and_switched_on_when_its_time_has_come_and_off_when_it_has_gone(string way)
    {
        label.Active = false;
        _ = way switch { "fade" => label.FadeIn(1, delay: 1), "sprite" => Sprite.FadeIn(1, delay: 1), _ => label.BounceIn(1, delay: 1) };
        Assert.Equal((0, false), (Seen(), label.Active));
        Play(1.1f);
        Assert.True(label.Active);
        Play(1);
        Assert.Equal(1, Seen());
        _ = way switch { "fade" => label.FadeOut(1), "sprite" => Sprite.FadeOut(1), _ => label.BounceOut(1) };
        Play(0.9f);
        Assert.True(label.Active);
        Play(0.2f);
        Assert.Equal((0, false), (Seen(), label.Active));

        float Seen() => label.Alpha * Sprite.Colour.A * label.LocalScale.X;
    }

    [Fact]
    public void Letters_come_without_their_tags_and_go_with_them()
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
    public void What_bounces_or_shakes_ends_as_it_began()
    {
        label.Bounce(0.5f);
        label.Shake(new(0, 0, 20), 0.1f);
        Play(0.03f);
        Assert.True(label.LocalScale.X != 1 && label.LocalAngles.Z != 0);
        Play(0.1f);
        Assert.Equal((Vector3.One, Vector3.Zero), (label.LocalScale, label.LocalAngles));
    }

    [Fact]
    public void Growing_takes_as_long_as_the_way_is_and_switching_off_waits()
    {
        var growing = label.Scale(new(3, 1, 1), speed: 4);
        label.SetInactiveDelayed(0.5f);
        Play(0.45f);
        Assert.Equal((false, true), (growing.IsDone, label.Active));
        Play(0.1f);
        Assert.Equal((3, false), (label.LocalScale.X, label.Active));
    }
}
