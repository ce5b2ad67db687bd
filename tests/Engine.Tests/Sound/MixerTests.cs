using System.Numerics;
using Xunit;

namespace Engine.Tests;

public sealed class MixerTests : EngineTest
{
    const float Second = 1;

    /// <summary>A steady hum of full strength, or whatever the function says, for a number of frames.</summary>
    class Hum(int frames, int tail = 0, Func<int, float>? at = null) : SoundClip("hum", frames, tail)
    {
        protected override void Render(SampleBuffer samples)
        {
            for (int i = 0; i < Frames + TailFrames; i++)
            {
                float sample = at?.Invoke(i) ?? 0.5f;
                samples.Write([sample, sample]);
            }
        }

        public Hum Loaded() { Load().Wait(); return this; }
    }

    public MixerTests()
    {
        Mixer.SetGroup("Master", level: 0);
        Mixer.SetGroup("Music", level: 0);
        Listen(Second);
    }

    public override void Dispose()
    {
        base.Dispose();
        Mixer.SetGroup("Music", level: 0);              // it stays, and nobody after this shall hear it muffled
    }

    [Theory]
    [InlineData("MusicVolume", -6.0206f, 0.25f)]
    [InlineData("MasterVolume", -6.0206f, 0.25f)]
    [InlineData("MusicVolume", -79, 0.00005f)]
    [InlineData("MusicVolume", -80, 0)]
    [InlineData("MusicVolume", -900, 0)]
    [InlineData("MusicCutoff", 200, 0.5f)]              // lets slow changes through, and this one never changes
    public void A_parameter_turns_the_whole_group(string parameter, float value, float loudness)
    {
        Play(new Hum(Mixer.SampleRate).Loaded());
        Assert.True(Mixer.TrySetParameter(parameter, value));
        Assert.Equal(loudness, Listen(0.1f)[^1], 0.0001f);
    }

    [Fact]
    public void A_parameter_keeps_to_its_range_and_an_unknown_one_says_so()
    {
        Mixer.TrySetParameter("MusicVolume", -900);
        Assert.True(Mixer.TryGetParameter("MusicVolume", out float volume));
        Assert.Equal(-80, volume);
        Assert.False(Mixer.TrySetParameter("MusicVolume", float.NaN));
        Assert.False(Mixer.TrySetParameter("KazooVolume", 0));
        Assert.False(Mixer.TryGetParameter("KazooVolume", out _));
    }

    [Fact]
    public void Whatever_happens_to_a_voice_nothing_clicks()
    {
        var voice = Play(new Hum(Mixer.SampleRate * 10).Loaded());
        Listen(0.1f);
        Action[] events =
        [
            () => voice.Volume = 0.2f, () => voice.Pan = 1, () => voice.Volume = 1, () => Mixer.TrySetParameter("MusicVolume", -80),
            () => Mixer.TrySetParameter("MusicVolume", 0), voice.Pause, () => voice.Play(), voice.Stop, () => { voice.Play(); voice.Object.Destroy(); },
        ];
        foreach (var happen in events)
        {
            float[] before = Listen(0.05f);
            happen();
            float[] heard = [.. before, .. Listen(0.05f)];
            if (happen != events[^1]) Assert.InRange(LargestStep(heard), 0, 0.003f);
        }
        Assert.All(Listen(0.05f), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void A_repeated_clip_rings_over_its_new_beginning()
    {
        // Rises for 100 frames and falls for 100 after its length: laid over one another, the loudness never changes.
        var clip = new Hum(1000, tail: 100, at: i => 0.5f * Math.Clamp(i / 100f, 0, 1) * Math.Clamp((1100 - i) / 100f, 0, 1)).Loaded();
        Play(clip).Loop = true;
        float[] heard = Listen(Second);
        Assert.Equal(0, heard[0]);
        Assert.All(heard.Skip(400), sample => Assert.Equal(0.5f, sample, 0.001f));
    }

    [Theory]
    [InlineData(1, 0, 0.1f)]
    [InlineData(2, 0, 0.05f)]
    [InlineData(0.5f, 0, 0.2f)]
    [InlineData(1, 0.0333f, 0.1333f)]
    public void A_clip_ends_when_it_should(float pitch, float delay, float seconds)
    {
        var voice = Play(new Hum(Mixer.SampleRate / 10).Loaded(), it => it.Pitch = pitch, delay);
        Assert.True(voice.IsPlaying);
        float[] heard = Listen(0.3f);
        Assert.Equal(delay * Mixer.SampleRate, Array.FindIndex(heard, sample => sample != 0) / 2, 1f);
        Assert.Equal(seconds * Mixer.SampleRate, Array.FindLastIndex(heard, sample => sample != 0) / 2, 2f);
        Assert.False(voice.IsPlaying);
    }

    [Theory]
    [InlineData(0, 0, 15, 1, 1)]
    [InlineData(0, 0, 30, 0.5f, 0.5f)]                  // twice as far
    [InlineData(15, 0, 0, 0, 1)]                        // all the way to the right
    public void A_place_is_heard_from_where_it_is(float x, float y, float z, float left, float right)
    {
        World.Add(new SceneObject { LocalPosition = new(5, 0, 0), Components = [new Camera()] });
        Play(new Hum(Mixer.SampleRate).Loaded(), it => { it.SpatialBlend = 1; it.Object.Position = new Vector3(x + 5, y, z); });
        float[] heard = Listen(0.1f);
        Assert.Equal((left / 2, right / 2), (heard[^2], heard[^1]));
    }

    [Fact]
    public void Without_speakers_a_sound_ends_in_its_own_time()
    {
        var voice = Play(new Hum(Mixer.SampleRate / 10));
        Frame.Step(0.09f);
        Assert.True(voice.IsPlaying);
        Frame.Step(0.02f);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public async Task A_clip_sounds_before_it_is_finished_and_can_be_given_up()
    {
        using var halfway = new ManualResetEventSlim();
        using var goOn = new ManualResetEventSlim();
        var clip = new Hum(Mixer.SampleRate, at: i =>
        {
            if (i == 4800) { halfway.Set(); goOn.Wait(); }
            return 0.5f;
        });
        var making = clip.Load();
        halfway.Wait(TestContext.Current.CancellationToken);
        Play(clip);
        Assert.Equal((0.5f, 0, SoundClipState.Loading), (Listen(0.1f)[^1], Listen(0.1f)[^1], clip.State));
        goOn.Set();
        await making;
        Assert.Equal((0.5f, SoundClipState.Loaded), (Listen(0.1f)[^1], clip.State));
        clip.Unload();
        Assert.Equal((0, SoundClipState.Unloaded), (Listen(0.1f)[^1], clip.State));
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        var clip = new Hum(Mixer.SampleRate).Loaded();
        for (int i = 0; i < 32; i++) Play(clip, it => (it.Loop, it.Pitch, it.Pan) = (true, 1 + i * 0.01f, 0.02f * i));
        float[] output = new float[960];
        Assert.Equal(0, Allocations.Measure(() => Mixer.Mix(output), calls: 100));
    }

    static Voice Play(SoundClip clip, Action<Voice>? change = null, float delay = 0)
    {
        var voice = new Voice { Clip = clip, Group = "Music" };
        World.Add(new SceneObject { Components = [voice] });
        change?.Invoke(voice);
        voice.Play(delay);
        return voice;
    }

    static float[] Listen(float seconds)
    {
        float[] heard = new float[(int)(seconds * Mixer.SampleRate) * 2];
        Mixer.Mix(heard);
        return heard;
    }

    static float LargestStep(float[] heard) => heard.Zip(heard.Skip(2), (a, b) => MathF.Abs(b - a)).Max();
}
