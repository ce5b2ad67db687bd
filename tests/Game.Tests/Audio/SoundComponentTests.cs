using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that play, hear and muffle sounds.</summary>
public sealed class SoundComponentTests : GameTest
{
    class Tone() : SoundClip("tone", Mixer.SampleRate)
    {
        protected override void Render(SampleBuffer samples)
        {
            for (int i = 0; i < Frames; i++) samples.Write([0.5f, 0.5f]);
        }
    }

    readonly AudioEffect effect = new()
    {
        name = "effect", audioClipProvider = new SingleClipProvider { clip = new Tone() },
    };

    public SoundComponentTests()
    {
        SoundGroups.Setup();
        Mixer.Mix(new float[Mixer.SampleRate]);         // lets the sounds of earlier tests fade out
    }

    [Fact]
    public void A_player_plays_when_enabled_or_disabled_and_fades_out_all_that_it_started()
    {
        var cart = World.Add(new SceneObject());
        Voice own = WrittenComponents.Attach<Voice>(cart), other = new();
        var helper = WrittenComponents.Attach<AudioSourceHelper>(cart);
        World.Add(new SceneObject { Components = [other] });
        var bird = World.Add(new SceneObject { LocalPosition = new(1, 2, 3), Active = false });
        var player = WrittenComponents.Attach<AudioEffectPlayer>(
            bird, """ "playWhenEnabled": true, "playWhenDisabled": true """);
        player.audioEffect = effect;
        bird.Active = true;
        Assert.Equal(new Vector3(1, 2, 3), Assert.Single(FindPooled()).Position);

        bird.Active = false;
        Assert.Equal(2, FindPooled().Count);            // outlives the object that has played it
        bird.Active = true;
        player.source = own;
        player.PlayHere();
        player.PlayAtSource(other);
        Assert.Equal("True", CaptureLog(helper.IsPlaying));

        player.Stop();
        Play(0.25f);
        Assert.Equal((false, false), (own.IsPlaying, other.IsPlaying));
        Assert.Equal(2, FindPooled().Count);            // it knows only the last
    }

    [Fact]
    public void An_object_of_a_scene_has_its_own_music()
    {
        SoundLibrary.LoadRecipes([("sounds.txt", "sound polka\n hiss fall .1")]);
        var band = WrittenComponents.Attach<TrackPlayer>(
            World.Add(new SceneObject()), """ "_audioEffect": "music_Band", "_trackName": "track_Band" """, """
            { "kind": "AudioEffect", "name": "music_Band", "audioClipProvider": "polka" },
            { "kind": "MusicTrackName", "name": "track_Band", "trackName": "Band" },
            """);
        band.Play();
        var voice = World.Find("music_Band")!.Get<Voice>()!;
        Assert.True(voice is { IsPlaying: true, Loop: true });
        band.Pause();
        Assert.False(voice.IsPlaying);
        band.Resume();
        Assert.True(voice.IsPlaying);
        band.Stop();
        Play(3.1f);
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void There_is_one_listener_which_follows_the_camera_and_waits_for_the_next()
    {
        var listener = World.Add(new SceneObject { Components = [new AudioListenerController()] });
        var second = World.Add(new SceneObject { Components = [new AudioListenerController()] });
        Assert.Equal((false, true), (listener.IsDestroyed, second.IsDestroyed));
        Assert.Same(listener, Mixer.Listener);

        var camera = World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        camera.Position = new(4, 0, 0);
        Frame.Step(0.1f);
        Assert.Equal(new Vector3(4, 0, 0), listener.Position);
        camera.Destroy();
        Frame.Step(0.1f);
        Assert.Equal(new Vector3(4, 0, 0), listener.Position);
    }

    [Theory]
    [InlineData(0.04f, 0)]
    [InlineData(0.06f, 0.06f)]
    public async Task A_pooled_sound_ignores_a_delay_that_nobody_would_notice(float delay, float expected)
    {
        effect.delay = delay;
        var voice = effect.Play().AudioSource!;
        await voice.Clip!.Load();
        float[] output = new float[Mixer.SampleRate / 5 * 2];
        Mixer.Mix(output);
        Assert.Equal(expected, Array.FindIndex(output, static sample => sample != 0) / 2f / Mixer.SampleRate, 0.001f);
    }

    [Fact]
    public void A_mixer_parameter_fades_fast_at_first_and_gets_its_default_back()
    {
        var street = World.Add(new SceneObject());
        var setter = WrittenComponents.Attach<MixerParameterSetter>(
            street, """ "parameterName": "AmbientSFXCutoff", "fadeDuration": 1 """);
        setter.FadeTo(2000);
        Play(0.5f);
        Assert.Equal(22_000 - 0.71f * 20_000, GetCutoff(), 300f);
        Play(0.6f);
        Assert.Equal(2000, GetCutoff());
        street.Destroy();
        Assert.Equal(22_000, GetCutoff());

        static float GetCutoff() => Mixer.TryGetParameter("AmbientSFXCutoff", out float hertz) ? hertz : 0;
    }

    [Fact]
    public void A_group_of_sounds_is_as_loud_as_before_once_the_object_that_changed_it_has_gone()
    {
        Mixer.SetGroup("Music", decibels: -7);
        var stage = World.Add(new SceneObject());
        WrittenComponents.Attach<MixerParameterSetter>(stage, """ "parameterName": "MusicVolume" """).FadeTo(-30);
        Play(0.05f);
        Assert.Equal(-30, GetVolume());
        stage.Destroy();
        Assert.Equal(-7, GetVolume());

        static float GetVolume() => Mixer.TryGetParameter("MusicVolume", out float decibels) ? decibels : 0;
    }

    [Theory]
    [InlineData("music_Evening", null, "music_Evening")]
    [InlineData("music_Evening", "music_Birthday", "music_Evening")]
    [InlineData("music_Park", null, "music_Map")]
    public async Task The_music_of_the_evening_goes_on_over_the_map(string sceneMusic, string? laterMusic, string heard)
    {
        await CMSManager.BuildCMSTree();
        SceneSound.PlayMusic(sceneMusic);
        if (laterMusic is not null) MusicCommands.PlayAudioTrack("Music", laterMusic, 0);
        Play(1);
        World.Add(new SceneObject { Components = [new SceneSound("music_Map") { KeptMusic = "music_Evening" }] });
        Play(5);
        Assert.EndsWith($"Active Sources: {heard}", AudioEffect.GetPoolLogString());
    }

    [Fact]
    public async Task Of_UI_sounds_that_coincide_the_last_is_heard_unless_it_is_minor()
    {
        await CMSManager.BuildCMSTree();
        Play(1);
        UISounds.Play("sound_Coin");
        UISounds.Play("sound_TextBlip", isMinor: true);
        Assert.EndsWith("Active Sources: sound_Coin", AudioEffect.GetPoolLogString());
        UISounds.Play("sound_Press");
        Assert.EndsWith("Active Sources: sound_Press", AudioEffect.GetPoolLogString());
    }

    List<SceneObject> FindPooled() =>
        [.. World.Find("Audio Effect Pool")?.Children.Where(voice => voice.Active && voice.Name == effect.name) ?? []];
}
