using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// How parts of the interface come, change and go. All of it happens in real time: it goes on while the game is paused. What
/// fades in is switched on when that begins, what fades out is switched off when it is gone.
/// </summary>
public static class UIEffects
{
    const float BounceSeconds = 0.1f;
    const int Vibrations = 10;

    public static Tween FadeIn(this UIObject element, float seconds, float delay = 0)
    {
        element.IsLeaving = false;
        return new Tween(element, seconds, Show) { Delay = delay, OnStart = () => element.Active = true }.Play();

        void Show(float share)
        {
            if (!element.IsLeaving) element.Alpha = share;          // it may have been sent away meanwhile
        }
    }

    public static Tween FadeOut(this UIObject element, float seconds, bool turnOffAfter = true)
    {
        float from = element.Alpha;
        element.IsLeaving = true;
        return Tween.Run(element, seconds, Hide, done: Leave);

        void Hide(float share)
        {
            if (element.IsLeaving) element.Alpha = from * (1 - share);
        }

        void Leave()
        {
            if (element.IsLeaving && turnOffAfter) element.Active = element.IsLeaving = false;
        }
    }

    public static Tween FadeIn(this SpriteRenderer sprite, float seconds, float delay = 0) =>
        new Tween(sprite, seconds, share => sprite.Colour = sprite.Colour with { A = share }) { Delay = delay, OnStart = () => sprite.Object.Active = true }.Play();

    public static Tween FadeOut(this SpriteRenderer sprite, float seconds)
    {
        float from = sprite.Colour.A;
        return Tween.Run(sprite, seconds, share => sprite.Colour = sprite.Colour with { A = from * (1 - share) }, done: () => sprite.Object.Active = false);
    }

    public static Tween SetInactiveDelayed(this SceneObject it, float delay) => Tween.Run(it, delay, static _ => { }, done: () => it.Active = false);

    public static Tween FadeTo(this Image image, Colour target, float seconds)
    {
        var from = image.Colour;
        return Tween.Run(image, seconds, share => image.Colour = Colour.Lerp(from, target, share));
    }

    public static Tween FadeTo(this Label label, Colour target, float seconds)
    {
        var from = label.Colour;
        return Tween.Run(label, seconds, share => label.Colour = Colour.Lerp(from, target, share));
    }

    /// <summary>Letter by letter.</summary>
    /// <param name="speed">Letters a second.</param>
    public static Tween RevealText(this Label label, float speed)
    {
        int count = label.CharacterCount;
        return Tween.Run(label, count / speed, share => label.VisibleCharacters = (int)(count * share), Easing.Linear, done: () => label.VisibleCharacters = Label.AllCharacters);
    }

    /// <summary>From the end; tags take as long as letters.</summary>
    public static Tween ConcealText(this Label label, float speed)
    {
        int count = Math.Max(label.Text.Resolve(label.Variant).Length, label.CharacterCount);
        return Tween.Run(label, count / speed, share => label.VisibleCharacters = (int)(count * (1 - share)), Easing.Linear);
    }

    /// <summary>Swells and shrinks a few times, and is as before.</summary>
    public static Tween Bounce(this SceneObject it, float strength)
    {
        var rest = it.LocalScale;
        return Tween.Run(it, BounceSeconds, swing => it.LocalScale = rest + new Vector3(strength * swing), Easing.Punch(Vibrations));
    }

    /// <param name="speed">Units of scale a second.</param>
    public static Tween Scale(this SceneObject it, Vector3 scale, float speed) => Tween.Run(it, Vector3.Distance(it.LocalScale, scale) / speed, Scaling(it, scale));

    public static Tween BounceTo(this SceneObject it, Vector3 scale, float seconds) => Tween.Run(it, seconds, Scaling(it, scale), Easing.InBounce);

    public static Tween BounceIn(this SceneObject it, float seconds, float delay = 0) =>
        new Tween(it, seconds, share => it.LocalScale = new(share)) { Ease = Easing.InElastic, Delay = delay, OnStart = () => it.Active = true }.Play();

    public static Tween BounceOut(this SceneObject it, float seconds) =>
        new Tween(it, seconds, Scaling(it, Vector3.Zero)) { Ease = Easing.OutExpo, OnStart = () => it.Active = true, OnDone = () => it.Active = false }.Play();

    /// <summary>Trembles, less and less.</summary>
    /// <param name="strength">Degrees about each axis.</param>
    public static Tween Shake(this SceneObject it, Vector3 strength, float seconds)
    {
        var rest = it.LocalAngles;
        var swing = Easing.Punch(Vibrations);
        return Tween.Run(it, seconds, share => it.LocalAngles = rest + strength * swing(share) * Rng.Float(0.5f, 1), Easing.Linear, done: () => it.LocalAngles = rest);
    }

    static Action<float> Scaling(SceneObject it, Vector3 to)
    {
        var from = it.LocalScale;
        return share => it.LocalScale = Vector3.Lerp(from, to, share);
    }
}
