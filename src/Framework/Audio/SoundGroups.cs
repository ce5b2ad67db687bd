using Engine;

namespace Framework;

/// <summary>
/// Defines the game's mixer groups, which the volume settings control. The levels, in decibels, are the balance between
/// the groups with every setting at its maximum.
/// </summary>
public static class SoundGroups
{
    /// <summary>Creates or resets the game's mixer groups. Call at each start, before the settings are read.</summary>
    public static void Setup()
    {
        Mixer.SetGroup("Master", 3.5f);         // with the settings of a new player, the game is as loud as others
        Mixer.SetGroup("Music", -2);
        Mixer.SetGroup("UISFX", 0);
        Mixer.SetGroup("WorldSFX", 0);
        Mixer.SetGroup("AmbientSFX", 0);
        Mixer.SetGroup("Weather", 0, parent: "AmbientSFX");
    }
}
