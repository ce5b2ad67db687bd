using Engine;

namespace Framework;

/// <summary>
/// A component that sets or fades one audio mixer parameter, for example to muffle the street while the doors are shut.
/// It restores the parameter's default value when it is destroyed.
/// </summary>
public sealed class MixerParameterSetter : Component, IContentComponent
{
    public string parameterName = "";
    public float fadeDuration;                  // in seconds
    public float defaultValue = 22_000;         // as a low-pass cutoff in hertz, this lets everything through

    public void SetValueImmediate(float target) => Mixer.TrySetParameter(parameterName, target);
    public void SetToDefault() => SetValueImmediate(defaultValue);

    public void FadeTo(float target) => FadeFor(target, fadeDuration);
    public void FadeToDefault() => FadeTo(defaultValue);

    /// <summary>Fades the mixer parameter to a value over the given seconds, with square-root easing.</summary>
    public IWait FadeFor(float target, float duration)
    {
        Mixer.TryGetParameter(parameterName, out float start);
        return Tween.Run(this, duration, SetValue, MathF.Sqrt);

        void SetValue(float progress) => SetValueImmediate(float.Lerp(start, target, progress));
    }

    protected override void OnDestroyed() => SetToDefault();
}
