using Engine;

namespace Game;

/// <summary>The volume of some sounds, from 0 to 1. At 1 they are as loud as the mixer was made.</summary>
public sealed class AudioMixerBaseSetting : FloatBaseSettingValue
{
    public string setting = "Volume";           // the mixer's name for it

    float loudest;                              // decibels

    public override void Setup() => Mixer.TryGetParameter(setting, out loudest);

    /// <summary>For fades: only a share of what the player wants.</summary>
    public bool SetMixerValuePercent(float share) => Mixer.TrySetParameter(setting, loudest + 20 * MathF.Log10(Value * share));

    protected override void OnValueChanged() => SetMixerValuePercent(1);
}
