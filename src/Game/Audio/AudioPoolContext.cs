using Engine;

namespace Game;

/// <summary>One playback of an effect: whoever started it can ask whether it still sounds, and fade it out.</summary>
/// <param name="ID">Never given twice. 0 means that nothing plays.</param>
public readonly record struct AudioPoolContext(long ID, Voice? AudioSource)
{
    public static readonly AudioPoolContext Empty;

    public bool IsActive => AudioSourcePool.IsContextActive(this);
}
