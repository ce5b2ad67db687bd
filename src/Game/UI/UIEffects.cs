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
        return Tween.Run(label, count / speed, share => label.VisibleCharacters = (int)(count * share), Eases.Linear, done: () => label.VisibleCharacters = Label.AllCharacters);
    }

    /// <summary>Swells and shrinks a few times, and is as before.</summary>
    public static Tween Bounce(this SceneObject it, float strength)
    {
        var rest = it.LocalScale;
        return Tween.Run(it, BounceSeconds, swing => it.LocalScale = rest + new Vector3(strength * swing), Eases.Punch(Vibrations));
    }

    public static Tween BounceTo(this SceneObject it, Vector3 scale, float seconds)
    {
        var from = it.LocalScale;
        return Tween.Run(it, seconds, share => it.LocalScale = Vector3.Lerp(from, scale, share), Eases.InBounce);
    }

    /// <summary>Trembles, less and less.</summary>
    /// <param name="strength">Degrees about each axis.</param>
    public static Tween Shake(this SceneObject it, Vector3 strength, float seconds)
    {
        var rest = it.LocalAngles;
        var swing = Eases.Punch(Vibrations);
        return Tween.Run(it, seconds, share => it.LocalAngles = rest + strength * swing(share) * Rng.Float(0.5f, 1), Eases.Linear, done: () => it.LocalAngles = rest);
    }
}
