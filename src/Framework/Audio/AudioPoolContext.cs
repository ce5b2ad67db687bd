using Engine;

namespace Framework;

/// <summary>
/// A handle to one playback of a sound effect on a pooled audio source, used to query it or fade it out.
/// </summary>
/// <param name="ID">Unique to the playback; 0 for the empty handle.</param>
/// <param name="AudioSource">The voice. Once the handle is inactive, it may be playing something else.</param>
public readonly record struct AudioPoolContext(long ID, Voice? AudioSource)
{
    /// <summary>The playback handle that is returned when no sound was started.</summary>
    public static readonly AudioPoolContext Empty;

    /// <summary>
    /// Whether this playback of a sound still owns its audio source, which has not yet gone back to the pool.
    /// </summary>
    public bool IsActive => AudioSourcePool.IsContextActive(this);

    /// <summary>Stops this playback of a sound without a click, unless it has ended already.</summary>
    public void Stop() => AudioSourcePool.Release(ID);
}
