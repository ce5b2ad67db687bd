using Engine;

namespace Framework;

/// <summary>
/// A component that sets or fades one audio mixer parameter, for example to muffle the street while the doors are shut.
/// The parameter gets its default value back when the component is destroyed.
/// </summary>
public sealed class MixerParameterSetter : Component, IContentComponent
{
    [MixerParameterName] public required string parameterName;
    public float fadeDuration;                  // in seconds

    /// <summary>The default value, or null for the one that the component finds when it is created.</summary>
    public float? defaultValue;

    public void SetValueImmediate(float target) => Mixer.TrySetParameter(parameterName, target);
    public void SetToDefault() => SetValueImmediate(defaultValue ?? 0);

    public void FadeTo(float target) => FadeFor(target, fadeDuration);
    public void FadeToDefault() => FadeTo(defaultValue ?? 0);

    /// <summary>Fades the mixer parameter to a value over the given seconds, with square-root easing.</summary>
    public IWait FadeFor(float target, float duration)
    {
        Mixer.TryGetParameter(parameterName, out float start);
        return Tween.Run(this, duration, SetValue, MathF.Sqrt);

        void SetValue(float progress) => SetValueImmediate(float.Lerp(start, target, progress));
    }

    protected override void OnCreated()
    {
        if (Mixer.TryGetParameter(parameterName, out float found)) defaultValue ??= found;
        else Log.Error($"[{this}] there is no mixer parameter '{parameterName}'");
    }

    protected override void OnDestroyed() => SetToDefault();
}
