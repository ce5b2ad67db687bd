using Engine;

namespace Framework;

/// <summary>Says that a text takes the name of a parameter of the audio mixer, such as "MusicVolume".</summary>
public sealed class MixerParameterNameAttribute : NameAttribute
{
    public override string Subject => "mixer parameter";
    public override IEnumerable<string> Defined => Mixer.ParameterNames;
}
