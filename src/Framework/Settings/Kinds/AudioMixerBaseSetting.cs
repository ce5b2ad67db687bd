using Engine;

namespace Framework;

/// <summary>The volume setting of one mixer group, from 0 (silent) to 1 (the group's authored level).</summary>
public sealed class AudioMixerBaseSetting : FloatBaseSettingValue
{
    [MixerParameterName, Unique] public string setting = "Volume";

    float authoredDecibels;

    public override void Setup() => Mixer.TryGetParameter(setting, out authoredDecibels);

    /// <summary>
    /// Sets an audio mixer group's volume to a fraction of the volume that the player chose, for fades.
    /// </summary>
    public bool SetMixerValuePercent(float fraction) =>
        Mixer.TrySetParameter(setting, authoredDecibels + 20 * MathF.Log10(Value * fraction));

    /// <summary>
    /// Fades an audio mixer group from one fraction of the volume that the player chose to another, over real time. The
    /// fade ends early if its owner is destroyed.
    /// </summary>
    public void FadeFromTo(SceneObject owner, float start, float target, float seconds) =>
        Tween.Run(owner, seconds, progress => SetMixerValuePercent(float.Lerp(start, target, progress)), Easing.Linear);

    protected override void OnValueChanged() => SetMixerValuePercent(1);
}
