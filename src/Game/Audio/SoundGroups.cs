using Engine;

namespace Game;

/// <summary>
/// The groups that the volume settings turn down. The decibels are for the balance between them, with all settings at their
/// loudest.
/// </summary>
public static class SoundGroups
{
    /// <summary>At every start, before the settings are read.</summary>
    public static void Setup()
    {
        Mixer.SetGroup("Master", 0);
        Mixer.SetGroup("Music", -3);
        Mixer.SetGroup("UISFX", 0);
        Mixer.SetGroup("WorldSFX", 0);
        Mixer.SetGroup("AmbientSFX", 0);
        Mixer.SetGroup("Weather", 0, into: "AmbientSFX");
    }
}
