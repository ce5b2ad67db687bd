using Engine;

namespace Game;

/// <summary>Turns a parameter of the mixer while its object is there: muffles the street, say, while the doors are shut.</summary>
public sealed class MixerParameterSetter : Component
{
    public string parameterName = "";
    public float fadeDuration;
    public float defaultValue = 22_000;                 // a cutoff that lets everything through

    public void SetValueImmediate(float target) => Mixer.TrySetParameter(parameterName, target);
    public void SetToDefault() => SetValueImmediate(defaultValue);

    public void FadeTo(float target) => FadeFor(target, fadeDuration);
    public void FadeToDefault() => FadeTo(defaultValue);

    /// <summary>Fast at first, then slower and slower.</summary>
    public IWait FadeFor(float target, float duration)
    {
        Mixer.TryGetParameter(parameterName, out float start);
        return Tween.Run(this, duration, share => SetValueImmediate(float.Lerp(start, target, share)), MathF.Sqrt);
    }

    protected override void OnDestroyed() => SetToDefault();
}
