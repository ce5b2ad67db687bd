using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Ready-made tweens for UI and sprites: fades, text reveals, bounces and shakes. All run in unscaled time, so they go
/// on while the game is paused.
/// </summary>
public static class UIEffects
{
    const float BounceSeconds = 0.1f;
    const int Vibrations = 10;

    /// <summary>Fades a UI element from transparent to opaque, activating it once the delay is over.</summary>
    public static Tween FadeIn(this UIObject element, float seconds, float delay = 0)
    {
        element.IsLeaving = false;
        return new Tween(element, seconds, Apply) { Delay = delay, OnStart = () => element.Active = true }.Play();

        void Apply(float progress)
        {
            if (!element.IsLeavingSelf) element.Alpha = progress;       // a later fade-out wins
        }
    }

    /// <summary>
    /// Fades a UI element out. It stops taking input at once and, by default, is deactivated at the end.
    /// </summary>
    public static Tween FadeOut(this UIObject element, float seconds, bool turnOffAfter = true)
    {
        float startAlpha = element.Alpha;
        element.IsLeaving = true;
        return Tween.Run(element, seconds, Apply, done: Finish);

        void Apply(float progress)
        {
            if (element.IsLeavingSelf) element.Alpha = startAlpha * (1 - progress);     // a later fade-in wins
        }

        void Finish()
        {
            if (!element.IsLeavingSelf || !turnOffAfter) return;

            element.IsLeaving = false;
            element.Active = false;
        }
    }

    /// <summary>
    /// Fades a world sprite from transparent to opaque, activating its object once the delay is over.
    /// </summary>
    public static Tween FadeIn(this SpriteRenderer sprite, float seconds, float delay = 0) =>
        new Tween(sprite, seconds, progress => SetAlpha(sprite, progress))
        {
            Delay = delay,
            OnStart = () => sprite.Object.Active = true,
        }.Play();

    /// <summary>Fades a world sprite out and then deactivates its object.</summary>
    public static Tween FadeOut(this SpriteRenderer sprite, float seconds)
    {
        float startAlpha = sprite.Colour.A;
        return Tween.Run(
            sprite, seconds, progress => SetAlpha(sprite, startAlpha * (1 - progress)),
            done: () => sprite.Object.Active = false);
    }

    /// <summary>Deactivates an object after a delay in seconds.</summary>
    public static Tween SetInactiveDelayed(this SceneObject target, float delay) =>
        Tween.Run(target, delay, static _ => { }, done: () => target.Active = false);

    /// <summary>Blends an image's tint from its current colour to another.</summary>
    public static Tween FadeTo(this Image image, Colour target, float seconds)
    {
        var start = image.Colour;
        return Tween.Run(image, seconds, progress => image.Colour = Colour.Lerp(start, target, progress));
    }

    /// <summary>Blends a label's text colour from its current colour to another.</summary>
    public static Tween FadeTo(this Label label, Colour target, float seconds)
    {
        var start = label.Colour;
        return Tween.Run(label, seconds, progress => label.Colour = Colour.Lerp(start, target, progress));
    }

    /// <summary>Reveals a label's text one character at a time, like a typewriter.</summary>
    /// <param name="speed">Characters per second.</param>
    public static Tween RevealText(this Label label, float speed)
    {
        int count = label.CharacterCount;
        return Tween.Run(
            label, count / speed, progress => label.VisibleCharacters = (int)(count * progress), Easing.Linear,
            done: () => label.VisibleCharacters = Label.AllCharacters);
    }

    /// <summary>
    /// Hides a label's text one character at a time from the end. Rich text tags count towards the duration.
    /// </summary>
    /// <param name="speed">Characters per second.</param>
    public static Tween ConcealText(this Label label, float speed)
    {
        int count = Math.Max(label.Text.Resolve(label.Variant).Length, label.CharacterCount);
        return Tween.Run(
            label, count / speed, progress => label.VisibleCharacters = (int)(count * (1 - progress)), Easing.Linear);
    }

    /// <summary>Punches an object's scale: it swells and shrinks briefly and ends at its original size.</summary>
    public static Tween Bounce(
        this SceneObject target, float strength, float seconds = BounceSeconds, int swings = Vibrations)
    {
        var restScale = target.LocalScale;
        return Tween.Run(
            target, seconds, swing => target.LocalScale = restScale + new Vector3(strength * swing),
            Easing.Punch(swings));
    }

    /// <summary>Scales an object to a new size, taking longer the larger the change is.</summary>
    /// <param name="speed">Units of scale per second.</param>
    public static Tween Scale(this SceneObject target, Vector3 scale, float speed) =>
        Tween.Run(target, Vector3.Distance(target.LocalScale, scale) / speed, ScaleTowards(target, scale));

    /// <summary>Scales an object to a new size with a bounce easing.</summary>
    public static Tween BounceTo(this SceneObject target, Vector3 scale, float seconds) =>
        Tween.Run(target, seconds, ScaleTowards(target, scale), Easing.InBounce);

    /// <summary>
    /// Grows an object from nothing to scale 1 with an elastic easing, activating it once the delay is over.
    /// </summary>
    public static Tween BounceIn(this SceneObject target, float seconds, float delay = 0) =>
        new Tween(target, seconds, progress => target.LocalScale = new(progress))
        {
            Ease = Easing.InElastic,
            Delay = delay,
            OnStart = () => target.Active = true,
        }.Play();

    /// <summary>Shrinks an object to nothing and then deactivates it.</summary>
    public static Tween BounceOut(this SceneObject target, float seconds) =>
        new Tween(target, seconds, ScaleTowards(target, Vector3.Zero))
        {
            Ease = Easing.OutExpo,
            OnStart = () => target.Active = true,
            OnDone = () => target.Active = false,
        }.Play();

    /// <summary>
    /// Shakes an object's rotation with a decaying random amplitude, and restores the rotation at the end.
    /// </summary>
    /// <param name="strength">Largest deflection about each axis, in degrees.</param>
    public static Tween Shake(this SceneObject target, Vector3 strength, float seconds)
    {
        var restAngles = target.LocalAngles;
        var swing = Easing.Punch(Vibrations);
        return Tween.Run(target, seconds, Apply, Easing.Linear, done: () => target.LocalAngles = restAngles);

        void Apply(float progress) =>
            target.LocalAngles = restAngles + strength * swing(progress) * Rng.PresentationSource.NextFloat(0.5f, 1);
    }

    static void SetAlpha(SpriteRenderer sprite, float alpha) => sprite.Colour = sprite.Colour with { A = alpha };

    static Action<float> ScaleTowards(SceneObject target, Vector3 endScale)
    {
        var startScale = target.LocalScale;
        return progress => target.LocalScale = Vector3.Lerp(startScale, endScale, progress);
    }
}
