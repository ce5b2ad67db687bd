using Engine;

namespace Framework;

/// <summary>A named frame-by-frame animation of the picture that a UI image shows.</summary>
public sealed class SpriteAnimation
{
    public string name = "A";

    /// <summary>The pictures in the order in which they are shown.</summary>
    public Picture[] _sprites = [];

    /// <summary>Whether the animation repeats until it is stopped.</summary>
    public bool loops;

    public int fps = 15;

    /// <summary>Whether the animation goes on while the game is paused.</summary>
    public bool timeScaleIndependent = true;

    /// <summary>Plays the animation on an image.</summary>
    /// <param name="hitThreshold">The component to refresh when the picture changes, if there is one.</param>
    public Tween Play(Image image, SetAlphaHitThreshold? hitThreshold) =>
        Play(image, hitThreshold, from: 0, to: _sprites.Length - 1);

    /// <summary>Plays the animation from its last picture to its first.</summary>
    /// <inheritdoc cref="Play(Image, SetAlphaHitThreshold?)"/>
    public Tween PlayBackwards(Image image, SetAlphaHitThreshold? hitThreshold) =>
        Play(image, hitThreshold, from: _sprites.Length - 1, to: 0);

    /// <summary>Shows the first picture, if the animation has any.</summary>
    public void ResetAnimation(Image image, SetAlphaHitThreshold? hitThreshold)
    {
        if (_sprites.Length > 0) SetImageToIndex(image, 0, hitThreshold);
    }

    public void SetImageToIndex(Image image, int index, SetAlphaHitThreshold? hitThreshold)
    {
        image.Picture = _sprites[index];
        hitThreshold?.UpdateThreshold();
    }

    Tween Play(Image image, SetAlphaHitThreshold? hitThreshold, int from, int to)
    {
        var tween = new Tween(image, (float)_sprites.Length / fps, Show)
        {
            Loops = loops ? Tween.Forever : 1,
            UsesScaledTime = !timeScaleIndependent,
        };
        return tween.Play();

        void Show(float progress)
        {
            int index = (int)MathF.Round(float.Lerp(from, to, progress));
            SetImageToIndex(image, index, hitThreshold);
        }
    }
}
