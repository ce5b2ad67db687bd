using System.Numerics;

namespace Engine;

/// <summary>
/// Plays clips, one at a time, and is heard from the place of its object as far as <see cref="SpatialBlend"/> says. All but
/// the clip can change while it sounds.
/// </summary>
public sealed class Voice : Component
{
    const float FullDistance = 15;                      // as far as the camera stands from the stage
    const float StageWidth = 2;                         // what the long lens shows narrow shall not sound narrow

    Playback? playback;
    float nearness = 1, side;

    public SoundClip? Clip;
    public bool Loop;
    public float Volume = 1;
    public float Pan;                                   // from -1, left, to 1, right
    public float Pitch = 1;                             // a factor of speed, and so of pitch
    public float SpatialBlend;                          // 0: heard evenly, wherever it is; 1: from its place
    public MixerGroup? Group;
    public bool PausesWithGame;                         // stands still while game time does

    public bool IsPlaying => playback is { IsOver: false, IsPaused: false };
    public bool IsPaused => playback is { IsOver: false, IsPaused: true };

    /// <summary>Begins, or goes on after a pause. Does nothing while it plays already.</summary>
    public void Play(float delay = 0)
    {
        if (IsPaused) playback!.IsPaused = false;
        if (IsPlaying || Clip is null || !IsRunning) return;
        if (AudioDevice.IsOpen) Clip.Load();
        Locate();
        Mixer.Add(playback = new(this, Clip, delay));
    }

    public void Pause()
    {
        if (playback is not null) playback.IsPaused = true;
    }

    public void Stop()
    {
        playback?.Release();
        playback = null;
    }

    protected internal override void OnLateUpdate()
    {
        if (SpatialBlend > 0 && IsPlaying) Locate();
    }

    protected override void OnDisabled() => Stop();

    internal StereoGain Loudness =>
        StereoGain.At(Volume * float.Lerp(1, nearness, SpatialBlend), float.Lerp(Pan, side, SpatialBlend));

    void Locate()
    {
        var way = Object.Position;
        if (Mixer.Listener is { } listener) way = Vector3.Transform(way - listener.Position, Quaternion.Inverse(listener.Rotation));
        float distance = way.Length();
        nearness = FullDistance / MathF.Max(distance, FullDistance);
        side = distance > 0 ? way.X / distance * StageWidth : 0;
    }
}
