using Engine;
using Framework;

namespace Game;

/// <summary>Writes the position of its slider straight into a parameter of the audio mixer.</summary>
[AttachesTo(typeof(Slider))]
public sealed class AudioSettingSlider : Component, IContentComponent
{
    const float Quietest = 0.001f, Loudest = 1.2f;

    [MixerParameterName] public string setting = "Volume";

    /// <summary>Whether the position is a share of the full volume, and not a level in decibels.</summary>
    public bool convertToLog;

    /// <summary>Converts a share of the full volume to decibels.</summary>
    public static float PercentToDecibel(float percent) => 20 * MathF.Log10(Math.Clamp(percent, Quietest, Loudest));

    public void Apply(float position) =>
        Mixer.TrySetParameter(setting, convertToLog ? PercentToDecibel(position) : position);

    protected override void OnEnabled() => ((Slider)Object).OnChanged += Apply;
    protected override void OnDisabled() => ((Slider)Object).OnChanged -= Apply;
}
