using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests the audio mixer: groups, voices, looping and panning.</summary>
public sealed class MixerTests : EngineTest
{
    const float Second = 1;

    /// <summary>A test clip whose samples are a constant 0.5, or are computed from the frame by a function.</summary>
    class TestClip(int frames, int tail = 0, Func<int, float>? sampleAt = null) : SoundClip("test", frames, tail)
    {
        protected override void Render(SampleBuffer samples)
        {
            for (int i = 0; i < Frames + TailFrames; i++)
            {
                float sample = sampleAt?.Invoke(i) ?? 0.5f;
                samples.Write([sample, sample]);
            }
        }

        public TestClip Loaded()
        {
            Load().Wait();
            return this;
        }
    }

    /// <summary>A test clip that rests, as music does.</summary>
    sealed class Piece(int frames, int tail, float restSeconds) : TestClip(frames, tail)
    {
        public override float RestSeconds => restSeconds;
    }

    public MixerTests()
    {
        Mixer.SetGroup("Master", decibels: 0);
        Mixer.SetGroup("Music", decibels: 0);
        Mix(Second);
    }

    public override void Dispose()
    {
        base.Dispose();
        Mixer.SetGroup("Music", decibels: 0);           // the group outlives the test, so reset its filter
    }

    [Theory]
    [InlineData("MusicVolume", -6.0206f, 0.25f)]
    [InlineData("MasterVolume", -6.0206f, 0.25f)]
    [InlineData("MusicVolume", -79, 0.00005f)]
    [InlineData("MusicVolume", -80, 0)]
    [InlineData("MusicVolume", -900, 0)]
    [InlineData("MusicCutoff", 200, 0.5f)]              // a constant signal passes a low-pass filter
    public void A_group_parameter_changes_the_level_of_its_voices(string parameter, float value, float level)
    {
        Play(new TestClip(Mixer.SampleRate).Loaded());
        Assert.True(Mixer.TrySetParameter(parameter, value));
        Assert.Equal(level, Mix(0.1f)[^1], 0.0001f);
    }

    [Fact]
    public void A_parameter_is_clamped_and_NaN_or_an_unknown_name_is_refused()
    {
        Mixer.TrySetParameter("MusicVolume", -900);
        Assert.True(Mixer.TryGetParameter("MusicVolume", out float volume));
        Assert.Equal(-80, volume);
        Assert.False(Mixer.TrySetParameter("MusicVolume", float.NaN));
        Assert.False(Mixer.TrySetParameter("KazooVolume", 0));
        Assert.False(Mixer.TryGetParameter("KazooVolume", out _));
    }

    [Fact]
    public void No_change_to_a_playing_voice_causes_a_click()
    {
        var voice = Play(new TestClip(Mixer.SampleRate * 10).Loaded());
        Mix(0.1f);
        Action[] changes =
        [
            () => voice.Volume = 0.2f,
            () => voice.Pan = 1,
            () => voice.Volume = 1,
            () => Mixer.TrySetParameter("MusicVolume", -80),
            () => Mixer.TrySetParameter("MusicVolume", 0),
            voice.Pause,
            () => voice.Play(),
            voice.Stop,
            () =>
            {
                voice.Play();
                voice.Object.Destroy();
            },
        ];
        foreach (var change in changes)
        {
            float[] before = Mix(0.05f);
            change();
            float[] output = [.. before, .. Mix(0.05f)];
            if (change != changes[^1]) Assert.InRange(LargestStep(output), 0, 0.003f);
        }
        Assert.All(Mix(0.05f), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void The_tail_of_a_looping_clip_overlaps_its_next_repetition()
    {
        // The clip fades in over 100 frames and its tail fades out over 100, so the overlap has a constant level.
        var clip = new TestClip(1000, tail: 100, sampleAt: i =>
            0.5f * Math.Clamp(i / 100f, 0, 1) * Math.Clamp((1100 - i) / 100f, 0, 1)).Loaded();
        Play(clip).Loop = true;
        float[] output = Mix(Second);
        Assert.Equal(0, output[0]);
        Assert.All(output.Skip(400), sample => Assert.Equal(0.5f, sample, 0.001f));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]                                 // without an audio device
    public void Music_is_heard_to_its_end_and_rests_before_another_piece_follows(bool isMixed)
    {
        var next = new Piece(Mixer.SampleRate, tail: 0, restSeconds: 0).Loaded();
        var voice = Play(new Piece(Mixer.SampleRate / 10, tail: Mixer.SampleRate / 10, restSeconds: 0.3f).Loaded());
        voice.Loop = true;
        voice.GoOnWith(next);

        float[] output = isMixed ? Mix(0.49f) : [];
        for (int i = 0; i < 49 && !isMixed; i++) Frame.Step(0.01f);
        if (isMixed) Assert.Equal(0.2f, Array.FindLastIndex(output, sample => sample != 0) / 2f / Mixer.SampleRate, 0.01f);
        Assert.Equal((next, null, 0, true), (voice.Clip, voice.NextClip, voice.ClipFrame, voice.IsPlaying));

        Assert.Equal(0.5f, Mix(0.1f)[^1]);
    }

    [Theory]
    [InlineData(1, 0, 0.1f)]
    [InlineData(2, 0, 0.05f)]
    [InlineData(0.5f, 0, 0.2f)]
    [InlineData(1, 0.0333f, 0.1333f)]
    public void Delay_and_pitch_decide_when_a_clip_starts_and_ends(float pitch, float delay, float seconds)
    {
        var voice = Play(new TestClip(Mixer.SampleRate / 10).Loaded(), it => it.Pitch = pitch, delay);
        Assert.True(voice.IsPlaying);
        float[] output = Mix(0.3f);
        Assert.Equal(delay * Mixer.SampleRate, Array.FindIndex(output, sample => sample != 0) / 2, 1f);
        Assert.Equal(seconds * Mixer.SampleRate, Array.FindLastIndex(output, sample => sample != 0) / 2, 2f);
        Assert.False(voice.IsPlaying);
    }

    [Theory]
    [InlineData(0, 0, 15, 1, 1)]
    [InlineData(0, 0, 30, 0.5f, 0.5f)]                  // twice as far
    [InlineData(15, 0, 0, 0, 1)]                        // all the way to the right
    public void Position_sets_the_volume_and_pan_of_a_voice(float x, float y, float z, float left, float right)
    {
        World.Add(new SceneObject { LocalPosition = new(5, 0, 0), Components = [new Camera()] });
        Play(new TestClip(Mixer.SampleRate).Loaded(), voice =>
        {
            voice.SpatialBlend = 1;
            voice.Object.Position = new Vector3(x + 5, y, z);
        });
        float[] output = Mix(0.1f);
        Assert.Equal((left / 2, right / 2), (output[^2], output[^1]));
    }

    [Fact]
    public void Without_an_audio_device_a_sound_still_ends_on_time()
    {
        var voice = Play(new TestClip(Mixer.SampleRate / 10));
        Frame.Step(0.09f);
        Assert.True(voice.IsPlaying);
        Frame.Step(0.02f);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void A_sound_that_began_without_an_audio_device_comes_in_without_a_click()
    {
        Play(new TestClip(Mixer.SampleRate).Loaded());
        Frame.Step(0.1f);
        float[] output = [0, 0, .. Mix(0.1f)];
        Assert.InRange(LargestStep(output), 0, 0.003f);
        Assert.Equal(0.5f, output[^1]);
    }

    [Fact]
    public void A_loop_that_went_on_without_an_audio_device_comes_in_without_the_tail_of_its_last_round()
    {
        // A tail that has not been rendered yet would be noise.
        Play(new TestClip(Mixer.SampleRate, tail: Mixer.SampleRate / 2).Loaded()).Loop = true;
        Frame.Step(1.1f);
        Assert.Equal(0.5f, Mix(0.1f)[^1]);
    }

    [Fact]
    public void A_voice_whose_sound_has_ended_leaves_the_next_one_alone()
    {
        var old = Play(new TestClip(10).Loaded());
        Mix(0.1f);
        var next = Play(new TestClip(Mixer.SampleRate).Loaded());
        old.Pause();
        old.Stop();
        Assert.Equal((false, false, true), (old.IsPlaying, old.IsPaused, next.IsPlaying));
        Assert.Equal(0.5f, Mix(0.1f)[^1]);
    }

    [Fact]
    public async Task A_clip_plays_while_it_is_rendered_and_falls_silent_when_unloaded()
    {
        using var isPartlyRendered = new ManualResetEventSlim();
        using var mayContinue = new ManualResetEventSlim();
        var clip = new TestClip(Mixer.SampleRate, sampleAt: i =>
        {
            if (i == 4800)
            {
                isPartlyRendered.Set();
                mayContinue.Wait();
            }
            return 0.5f;
        });
        var rendering = clip.Load();
        isPartlyRendered.Wait(TestContext.Current.CancellationToken);
        Play(clip);
        Assert.Equal((0.5f, 0, SoundClipState.Loading), (Mix(0.1f)[^1], Mix(0.1f)[^1], clip.State));
        mayContinue.Set();
        await rendering;
        Assert.Equal((0.5f, SoundClipState.Loaded), (Mix(0.1f)[^1], clip.State));
        clip.Unload();
        Assert.Equal((0, SoundClipState.Unloaded), (Mix(0.1f)[^1], clip.State));
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        var clip = new TestClip(Mixer.SampleRate).Loaded();
        for (int i = 0; i < 32; i++)
        {
            Play(clip, voice =>
            {
                voice.Loop = true;
                voice.Pitch = 1 + i * 0.01f;
                voice.Pan = 0.02f * i;
            });
        }

        float[] output = new float[960];
        Assert.Equal(0, Allocations.Measure(() => Mixer.Mix(output), calls: 100));
    }

    static Voice Play(SoundClip clip, Action<Voice>? configure = null, float delay = 0)
    {
        var voice = new Voice { Clip = clip, Group = "Music" };
        World.Add(new SceneObject { Components = [voice] });
        configure?.Invoke(voice);
        voice.Play(delay);
        return voice;
    }

    static float[] Mix(float seconds)
    {
        float[] output = new float[(int)(seconds * Mixer.SampleRate) * 2];
        Mixer.Mix(output);
        return output;
    }

    static float LargestStep(float[] output) => output.Zip(output.Skip(2), (a, b) => MathF.Abs(b - a)).Max();
}
