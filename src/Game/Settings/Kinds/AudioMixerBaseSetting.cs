using Engine;

namespace Game;

/// <summary>The volume setting of one mixer group, from 0 (silent) to 1 (the group's authored level).</summary>
public sealed class AudioMixerBaseSetting : FloatBaseSettingValue
{
    public string setting = "Volume";           // name of the mixer parameter

    float authoredDecibels;

    public override void Setup() => Mixer.TryGetParameter(setting, out authoredDecibels);

    /// <summary>
    /// Sets an audio mixer group's volume to a fraction of the volume that the player chose, for fades.
    /// </summary>
    public bool SetMixerValuePercent(float fraction) =>
        Mixer.TrySetParameter(setting, authoredDecibels + 20 * MathF.Log10(Value * fraction));

    protected override void OnValueChanged() => SetMixerValuePercent(1);
}
