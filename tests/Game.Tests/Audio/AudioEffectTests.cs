using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests sound effects, the voice pool and music tracks.</summary>
public class AudioEffectTests : GameTest
{
    class Silence(string name, float seconds) : SoundClip(name, (int)(seconds * Mixer.SampleRate))
    {
        protected override void Render(SampleBuffer samples) { }
    }

    static readonly SoundClip knock = new Silence("knock", 1), bell = new Silence("bell", 1);

    readonly AudioEffect day = Effect(new Silence("day", 100), it => it.volume = 0.8f);
    readonly AudioEffect night = Effect(new Silence("night", 100), it => it.volume = 0.8f);

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void An_effect_can_be_limited_to_one_playback_a_frame(bool onlyOne, int playbacks)
    {
        var effect = Effect(knock, it => it.onlyOnePlaybackPerFrame = onlyOne);
        Frame.Step(0.1f);
        Assert.Equal(playbacks, new[] { effect.Play(), effect.Play() }.Count(playback => playback.IsActive));
        Assert.True(effect.PlayLooping().IsActive);
        Frame.Step(0.1f);
        Assert.True(effect.Play().IsActive);
    }

    [Fact]
    public void The_pool_reuses_voices_and_keeps_at_most_25_idle()
    {
        var playbacks = Enumerable.Range(0, 26).Select(_ => Effect(knock).Play()).ToList();
        Assert.Equal(2, playbacks[0].ID);
        Advance(1.1f);
        Assert.DoesNotContain(playbacks, playback => playback.IsActive);
        Assert.Equal(25, World.Find("Audio Effect Pool")!.Children.Count(voice => !voice.Active));
        Assert.Same(playbacks[^1].AudioSource, Effect(bell).Play().AudioSource);
    }

    [Fact]
    public void Sounds_that_start_and_end_allocate_nothing()
    {
        var walker = World.Add(new SceneObject());
        var step = Effect(new Silence("step", 0.1f), it => (it.pitchRange, it.spatialBlend2Dto3D) = ([0.9f, 1.1f], 1));
        Assert.Equal(0, Allocations.Measure(PlayStep, calls: 50));
        Assert.InRange(World.Find("Audio Effect Pool")!.Children.Count, 2, 10);

        void PlayStep()
        {
            step.PlayAt(walker);
            Frame.Step(0.02f);
        }
    }

    [Fact]
    public void A_fade_does_not_carry_over_to_the_next_sound_on_the_voice()
    {
        var fading = Effect(knock).Play();
        AudioEffect.FadeOutAndStop(fading, 5);
        Advance(1.1f);
        Assert.False(fading.IsActive);
        var next = Effect(bell).Play();
        Assert.Same(fading.AudioSource, next.AudioSource);
        Advance(0.5f);
        Assert.Equal(1, next.AudioSource!.Volume);
    }

    [Fact]
    public void A_new_sound_on_a_source_ends_the_fade_of_the_one_before()
    {
        var source = new Voice();
        World.Add(new SceneObject { Components = [source] });
        Effect(knock).PlayAtSource(source);
        AudioEffect.FadeOutAndStop(source, 0.2f);
        Effect(bell).PlayAtSource(source);
        Advance(0.5f);

        Assert.Equal((true, 1), (source.IsPlaying, source.Volume));
    }

    [Fact]
    public void A_sound_can_pause_with_the_game()
    {
        Clock.Scale = 0;
        var waiting = Effect(knock, it => it.pauseWithTimescale = true).Play();
        var other = Effect(knock).Play();
        Advance(5);
        Assert.Equal((true, false), (waiting.IsActive, other.IsActive));
        Clock.Scale = 1;
        Advance(0.9f);
        Assert.True(waiting.AudioSource!.IsPlaying);
        Advance(0.2f);
        Assert.False(waiting.IsActive);
    }

    [Fact]
    public void A_sound_at_a_lower_pitch_is_heard_to_its_end()
    {
        var slow = Effect(knock, it => it.pitchRange = [0.5f, 0.5f]).Play();
        Advance(1.8f);
        Assert.True(slow.IsActive);
        Advance(0.4f);
        Assert.False(slow.IsActive);
    }

    [Fact]
    public void A_sticky_sound_is_attached_to_its_object_and_the_pool_survives_its_destruction()
    {
        var cart = World.Add(new SceneObject());
        Effect(knock).PlaySticky(cart);
        Assert.Single(cart.Children);
        cart.Destroy();
        Advance(2);
        Assert.True(Effect(knock).Play().IsActive);
    }

    [Fact]
    public void A_random_clip_is_never_picked_twice_in_a_row()
    {
        var effect = new AudioEffect { audioClipProvider = new RandomClipProvider { clips = [knock, bell] } };
        var played = Enumerable.Range(0, 10).Select(_ => effect.Play().AudioSource!.Clip).ToList();
        Assert.All(played.Zip(played.Skip(1)), pair => Assert.NotSame(pair.First, pair.Second));
    }

    [Fact]
    public void The_first_clip_whose_condition_holds_is_played()
    {
        var provider = new ConditionalPriorityClipProvider
        {
            clips = [When(false, knock), When(true, bell), When(true, knock)],
        };
        Assert.Same(bell, new AudioEffect { audioClipProvider = provider }.Play().AudioSource!.Clip);
        provider.clips = [When(false, knock)];
        Assert.False(new AudioEffect { audioClipProvider = provider }.Play().IsActive);

        static ConditionalPriorityClipProvider.ConditionalClipProvider When(bool condition, SoundClip clip) => new()
        {
            conditional = new() { condition = condition },
            AudioClipProvider = new SingleClipProvider { clip = clip },
        };
    }

    [Fact]
    public void New_music_on_a_track_crossfades_with_the_old()
    {
        Music(day).PlayTrack(1);
        Advance(1);
        Music(day).PlayTrack(1);                        // already playing, so nothing changes
        Assert.Equal(0.8f, VoiceOf(day).Volume, 0.001f);

        Music(night).PlayTrack(1);
        Advance(0.5f);
        Assert.Equal((0.2f, 0.6f), (MathF.Round(VoiceOf(day).Volume, 3), MathF.Round(VoiceOf(night).Volume, 3)));
        Advance(0.6f);
        Assert.False(VoiceOf(day).Object.Active);
        Assert.True(VoiceOf(night).IsPlaying);
    }

    [Theory]
    [InlineData(30, 31)]                                // the fade-out has been heard as well
    [InlineData(95, 96)]                                // its end is heard too
    [InlineData(130, 31)]                               // in its second round
    [InlineData(30, 0, true)]
    public void Music_goes_on_where_it_was_left_unless_it_plays_from_its_start(
        float playedSeconds, float expectedSeconds, bool playsFromStart = false)
    {
        day.playsFromStart = playsFromStart;
        Music(day).PlayTrack(0);
        Advance(playedSeconds);
        Music(night).PlayTrack(1);
        Advance(5);
        Music(day).PlayTrack(0);

        Assert.Equal(expectedSeconds, VoiceOf(day).ClipFrame / (float)Mixer.SampleRate, 0.2f);
    }

    [Fact]
    public void Music_that_is_left_goes_on_the_next_time_before_another_piece_has_its_turn()
    {
        var market = CreateMusicOfTwoPieces();
        string first = Hear(5).Piece, second = first == "hill" ? "pears" : "hill";
        Assert.Equal((first, 25), Hear(5));             // its second section, and last
        Assert.Equal((second, 5), Hear(5));
        Assert.Equal((first, 4), Hear(60));             // after the end of the second one, and a rest
        Assert.Equal((first, 25), Hear(5));

        (string Piece, int Seconds) Hear(float seconds)
        {
            Music(market).PlayTrack(0);
            Advance(seconds);
            var voice = VoiceOf(market);
            var heard = (voice.Clip!.Name, voice.ClipFrame / Mixer.SampleRate);
            Music(night).PlayTrack(0);
            Advance(1);
            return heard;
        }
    }

    [Fact]
    public void After_a_rest_the_next_piece_follows_and_music_that_was_left_goes_on_with_its_next_section()
    {
        var market = CreateMusicOfTwoPieces();
        Music(market).PlayTrack(0);
        var voice = VoiceOf(market);
        var first = voice.Clip!;
        Advance(39);
        Assert.Equal((first, 39), (voice.Clip, voice.ClipFrame / Mixer.SampleRate));
        Advance(20);                                    // its decay, and most of the rest
        Assert.Equal((first.Name == "hill" ? "pears" : "hill", 0), (voice.Clip!.Name, voice.ClipFrame));
        Assert.True(voice.IsPlaying);
        Advance(22);
        Assert.Equal(5, voice.ClipFrame / Mixer.SampleRate);

        var second = voice.Clip;
        market.audioClipProvider = new SingleClipProvider { clip = second };
        Music(night).PlayTrack(0);
        Advance(1);
        Music(market).PlayTrack(0);
        Assert.Equal((second, 20), (VoiceOf(market).Clip, VoiceOf(market).ClipFrame / Mixer.SampleRate));

        Advance(1);                                     // now it is in its last section
        Music(night).PlayTrack(0);
        Advance(1);
        Music(market).PlayTrack(0);
        Assert.Equal((second.Name, 0), (VoiceOf(market).Clip!.Name, VoiceOf(market).ClipFrame));
        Assert.NotSame(second, VoiceOf(market).Clip);
    }

    [Fact]
    public void Music_that_comes_back_while_it_fades_out_is_in_step_with_itself()
    {
        Music(day).PlayTrack(0);
        Advance(30.5f);
        Music(night).PlayTrack(3);
        Advance(1);
        Music(day).PlayTrack(3);

        var voices = World.GetAll<Voice>(activeOnly: true).FindAll(static voice => voice.Object.Name == "day");
        Assert.Equal([31, 31], voices.Select(static voice => voice.ClipFrame / Mixer.SampleRate));
    }

    [Fact]
    public void The_music_of_a_gameplay_effect_is_heard_in_place_of_the_scenes_until_it_ends()
    {
        var feast = new PlayBackgroundAudioEffect
        {
            _audioEffect = Effect(new Silence("feast", 100)), _musicTrackName = new() { trackName = "Music" },
        };
        SceneTracks.Play("Music", day);
        feast.Start(GameplayEffect.None);
        SceneTracks.Play("Music", night);
        Advance(4);
        Assert.Equal("feast", GetPlaying());

        feast.Stop(GameplayEffect.None);
        Advance(4);
        Assert.Equal("night", GetPlaying());
        SceneTracks.Stop("Music");
        Advance(4);
        Assert.Equal("", GetPlaying());

        static string GetPlaying() => AudioEffect.GetPoolLogString().Split(": ")[^1];
    }

    [Fact]
    public void A_track_pauses_and_resumes()
    {
        Music(day).PlayTrack(1);
        Advance(1);
        Music(day).PauseTrack();
        Assert.False(VoiceOf(day).IsPlaying);
        Music(day).PlayTrack(100);                      // resuming always fades in over three seconds
        Advance(3);
        Assert.Equal((true, 0.8f), (VoiceOf(day).IsPlaying, VoiceOf(day).Volume));
        ITrackPlayer.PauseTrack("Music", 1);
        Advance(0.9f);
        Assert.True(VoiceOf(day).IsPlaying);
        Advance(0.2f);
        Assert.False(VoiceOf(day).IsPlaying);
    }

    [Fact]
    public void Music_that_is_played_again_while_it_fades_out_for_a_pause_goes_on()
    {
        Music(day).PlayTrack(0);
        ITrackPlayer.PauseTrack("Music", 1);
        Advance(0.5f);
        Music(day).PlayTrack(0);
        Advance(4);

        Assert.Equal((true, 0.8f), (VoiceOf(day).IsPlaying, VoiceOf(day).Volume));
    }

    [Fact]
    public void A_player_only_stops_a_track_that_plays_its_own_effect()
    {
        Assert.Equal("TrackPlayer tried to stop Music, which is not active.", CaptureLog(Music(day).StopTrack));
        Music(day).PlayTrack(0);
        Assert.Equal("This TrackPlayer tried to stop a track, while it was not playing on that track.",
            CaptureLog(Music(night).StopTrack));
        Assert.True(VoiceOf(day).IsPlaying);
        Assert.Equal("", CaptureLog(Music(day).StopTrack));
        Assert.Equal("This TrackPlayer tried to stop a track that does not exits.",
            CaptureLog(() => ITrackPlayer.StopTrack("Music", 1)));
    }

    [Fact]
    public void Content_can_give_a_clip_provider_as_a_name_or_a_list_of_names()
    {
        SoundLibrary.LoadRecipes([("sounds.txt", "sound step-1\n hiss fall .1\nsound step-2\n hiss fall .1")]);
        var steps = (AudioEffect)Load("""[ "step-1", "step-2" ]""")["audio_Step"];
        Assert.Equal("step-1", ((RandomClipProvider)steps.audioClipProvider).clips[0]!.Name);
        Assert.True(((AudioEffect)Load("\"step-1\"")["audio_Step"]).Play().IsActive);
        Assert.Equal(
            "audio.json: audio_Step.audioClipProvider.clip: there is no sound 'stap-1': did you mean 'step-1'?",
            Assert.Throws<ContentError>(() => Load("""{ "kind": "SingleClipProvider", "clip": "stap-1" }""")).Message);

        static IReadOnlyDictionary<string, Asset> Load(string clips)
        {
            var loader = new ContentLoader(GameDefinition.Current.Assemblies);
            string json = $$"""{ "kind": "AudioEffect", "name": "audio_Step", "audioClipProvider": {{clips}} }""";
            loader.Load([("audio.json", json)]);
            return loader.Assets;
        }
    }

    static ITrackPlayer Music(AudioEffect effect) => new TrackPlayerInstance("Music", effect);
    static Voice VoiceOf(AudioEffect effect) => World.Find(effect.name)!.Get<Voice>()!;

    /// <summary>Creates music of two pieces, each of which has two sections of 20 seconds.</summary>
    static AudioEffect CreateMusicOfTwoPieces()
    {
        const string Score = " tempo 60 rest 30\n section A\n  t | C4 | C4 | C4 | C4 | C4 |\n form A A\n";
        SoundLibrary.LoadRecipes([("x.txt", $"sound t\n tone 1 hold x1\ntune hill{Score}tune pears{Score}")]);
        SoundClip[] pieces = [SoundLibrary.Get("hill"), SoundLibrary.Get("pears")];
        return new() { name = "market", audioClipProvider = new RandomClipProvider { clips = pieces } };
    }

    static AudioEffect Effect(SoundClip clip, Action<AudioEffect>? configure = null)
    {
        var effect = new AudioEffect { name = clip.Name, audioClipProvider = new SingleClipProvider { clip = clip } };
        configure?.Invoke(effect);
        return effect;
    }

    static void Advance(float seconds)
    {
        for (; seconds > 0.001f; seconds -= 0.05f) Frame.Step(0.05f);
    }
}
