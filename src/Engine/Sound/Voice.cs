using System.Numerics;

namespace Engine;

/// <summary>
/// An audio source: a component that plays one sound clip at a time, optionally panned and attenuated by its object's
/// position. Everything except the clip can be changed during playback.
/// </summary>
public sealed class Voice : Component, IContentComponent
{
    const float FullVolumeDistance = 15;        // about the camera's distance from the scene
    const float PanWidth = 2;                   // widens the stereo image, as the camera's field of view is narrow

    Playback? lastPlayback;                     // its slot in the mixer may play another's sound by now
    float distanceAttenuation = 1;
    float spatialPan;

    public bool Loop;
    public float Volume = 1;                    // linear factor
    public float Pan;                           // from -1 (left) to 1 (right)
    public float Pitch = 1;                     // playback speed: 2 is an octave higher
    public float SpatialBlend;                  // from 0 (2D, position ignored) to 1 (3D)
    public MixerGroup? Group;                   // null for the master group
    public bool PausesWithGame;                 // pauses while the time scale is 0

    /// <summary>What the audio source plays, or is going to play. It changes by itself where another clip follows.</summary>
    public SoundClip? Clip { get => CurrentPlayback?.Clip ?? field; set; }

    /// <summary>The clip that follows when music has ended and rested, or null until it has been chosen.</summary>
    public SoundClip? NextClip => CurrentPlayback?.NextClip;

    public bool IsPlaying => CurrentPlayback is { IsPaused: false };
    public bool IsPaused => CurrentPlayback is { IsPaused: true };

    /// <summary>How far into its clip the audio source is, in sample frames; 0 if it has no sound.</summary>
    public int ClipFrame => CurrentPlayback?.ClipFrame ?? 0;

    /// <summary>
    /// The audio source's left and right gain, from its volume, pan and position. Read by the audio thread.
    /// </summary>
    internal StereoGain Gain => StereoGain.FromPan(
        Volume * float.Lerp(1, distanceAttenuation, SpatialBlend),
        float.Lerp(Pan, spatialPan, SpatialBlend));

    Playback? CurrentPlayback => lastPlayback?.Owner == this ? lastPlayback : null;

    /// <summary>
    /// Starts the audio source's clip, or resumes it after a pause. Does nothing if it is already playing.
    /// </summary>
    /// <param name="delay">Seconds before the clip starts; ignored when resuming.</param>
    /// <param name="frame">The sample frame of the clip at which it starts; ignored when resuming.</param>
    public void Play(float delay = 0, int frame = 0)
    {
        if (CurrentPlayback is { } current) current.IsPaused = false;
        if (IsPlaying || Clip is null || !IsRunning) return;

        if (AudioDevice.IsOpen) Clip.Load(frame);
        UpdateSpatialization();
        lastPlayback = Mixer.Play(this, Clip, delay, frame);
    }

    /// <summary>
    /// Chooses the clip that follows when looping music has ended and rested. Until then it stays silent. Does nothing if
    /// the audio source has no sound.
    /// </summary>
    public void GoOnWith(SoundClip next)
    {
        if (CurrentPlayback is { } current) current.NextClip = next;
    }

    public void Pause()
    {
        if (CurrentPlayback is { } current) current.IsPaused = true;
    }

    public void Stop()
    {
        CurrentPlayback?.Release();
        lastPlayback = null;
    }

    /// <summary>Sets the audio source's distance and direction from the listener.</summary>
    internal void UpdateSpatialization()
    {
        var offset = Object.Position;
        if (Mixer.Listener is { } listener)
            offset = Quaternion.Inverse(listener.Rotation).Rotate(offset - listener.Position);

        float distance = offset.Length();
        distanceAttenuation = FullVolumeDistance / MathF.Max(distance, FullVolumeDistance);
        spatialPan = distance > 0 ? offset.X / distance * PanWidth : 0;
    }

    protected override void OnDisabled() => Stop();
}
