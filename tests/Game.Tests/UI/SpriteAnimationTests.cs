using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests frame-by-frame animations of UI images, and where the pointer hits a picture.</summary>
public class SpriteAnimationTests : GameTest
{
    static readonly Picture[] frames = ["icons/back", "icons/next", "icons/close"];

    readonly Image image = new("icons/book");
    readonly SpriteAnimator animator;

    public SpriteAnimationTests()
    {
        animator = new(image)
        {
            _spriteAnimations =
            [
                new() { name = "Once", _sprites = frames, fps = 3 },
                new() { name = "Endless", _sprites = frames, fps = 3, loops = true, timeScaleIndependent = false },
            ],
        };
        image.Add(animator);
        World.Add(new Canvas { Children = [image] });
    }

    [Fact]
    public void An_animation_ends_on_its_last_picture_and_backwards_on_its_first()
    {
        animator.Play("Once");
        Assert.Same(frames[0], image.Picture);
        Play(1.1f);
        Assert.Same(frames[^1], image.Picture);
        Assert.True(animator.currentAnimation!.IsDone);

        animator.PlayBackwards("Once");
        Play(1.1f);
        Assert.Same(frames[0], image.Picture);
    }

    [Fact]
    public void An_endless_animation_in_game_time_stands_still_in_a_pause_and_ends_when_disabled()
    {
        animator.Play("Endless");
        Play(0.6f);
        var shown = image.Picture;
        Clock.Scale = 0;
        Play(2);
        Assert.Same(shown, image.Picture);

        Clock.Scale = 1;
        Play(5);
        Assert.False(animator.currentAnimation!.IsDone);

        animator.Enabled = false;
        Assert.Same(frames[0], image.Picture);
        Assert.True(animator.currentAnimation.IsDone);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(0.5f, false)]
    public void A_round_picture_is_not_hit_at_its_corners_if_it_has_to_be_opaque_there(float threshold, bool isHit)
    {
        var coin = new Image("kit/roundel") { Size = new(200) };
        World.Add(new Canvas { Children = [coin] });
        WrittenComponents.Attach<SetAlphaHitThreshold>(coin).threshold = threshold;
        Play(0.1f);
        Assert.Equal((true, isHit), (IsHitAt(new(0.5f)), IsHitAt(new(0.03f))));

        bool IsHitAt(Vector2 fraction)
        {
            var bounds = coin.GetViewportBounds();
            var hits = new List<SceneObject>();
            HitTest.Find((bounds.BottomLeft + bounds.Size * fraction) * Screen.Size, hits);
            return hits.Contains(coin);
        }
    }

    [Fact]
    public void An_unknown_name_is_logged_and_changes_nothing()
    {
        string log = CaptureLog(() => animator.Play("Twice"));
        Assert.Contains("Twice, is not an animation on", log);
        Assert.Same((Picture)"icons/book", image.Picture);
    }
}
