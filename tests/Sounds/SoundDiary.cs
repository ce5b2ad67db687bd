using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;
using Game;
using Game.Tests;

/// <summary>Notes what the player of a running game hears.</summary>
sealed class SoundDiary
{
    /// <summary>Down to this volume, music that fades counts as heard. Below it, the next piece is louder.</summary>
    const float AudibleVolume = 0.5f;

    readonly GameHost game;
    readonly Dictionary<SoundClip, HeardPiece> music = [];
    readonly Dictionary<string, HeardEffect> effects = [];
    readonly Dictionary<Voice, (SoundClip? Clip, int Frame)> musicVoices = [];      // how far each has come
    bool hasNewMusic;

    public SoundDiary(GameHost game)
    {
        this.game = game;
        foreach (var effect in CMSManager.GetAtomsOfType<AudioEffect>())
            effect.audioClipProvider = new NotedClips(effect.audioClipProvider, Note);
        game.OnFrame += FollowMusic;
    }

    /// <summary>Every performance of a piece of music that was heard.</summary>
    public IReadOnlyCollection<HeardPiece> Music => music.Values;

    public IReadOnlyCollection<HeardEffect> Effects => effects.Values;

    /// <summary>How long the player has listened, and how much of that without any music.</summary>
    public double Seconds { get; private set; }

    public double SecondsWithoutMusic { get; private set; }

    /// <summary>
    /// The pieces that were heard to begin between closing time and the doors of the next place, with the day.
    /// </summary>
    public List<(int Day, string Piece)> OpeningsInMornings { get; } = [];

    static bool IsShopOpen => Location.Current is
    {
        currentState: > LocationStateType.OpeningPhase and < LocationStateType.BeforeOutroPhase
    };

    /// <summary>Notes a sound that begins. Ambience is neither music nor an effect.</summary>
    void Note(AudioEffect effect, SoundClip clip)
    {
        if (effect.mixerGroup?.Name == "Music")
        {
            hasNewMusic = true;
        }
        else if (!clip.IsLarge)
        {
            effects.TryAdd(effect.name, new(effect));
            effects[effect.name].Note(clip);
        }
    }

    void FollowMusic()
    {
        if (hasNewMusic) FindMusic();
        hasNewMusic = false;

        bool isHeard = false;
        foreach (var (voice, (lastClip, lastFrame)) in musicVoices)
        {
            if (voice is not { IsPlaying: true, Group.Name: "Music", Clip: { } clip }) continue;

            int to = voice.ClipFrame, from = clip == lastClip ? lastFrame : to;
            musicVoices[voice] = (clip, to);
            if (voice.Volume < AudibleVolume || to == from) continue;

            isHeard = true;
            if (!music.TryGetValue(clip, out var piece)) music[clip] = piece = new(clip);
            if (piece.Hear(from, to) && !IsShopOpen) OpeningsInMornings.Add((Date.Today.TotalDays, piece.Name));
        }
        Seconds += game.FrameSeconds;
        if (!isHeard) SecondsWithoutMusic += game.FrameSeconds;
    }

    void FindMusic()
    {
        var playing = World.GetAll<Voice>(activeOnly: true).Where(static voice => voice.Group?.Name == "Music");
        foreach (var voice in playing) musicVoices[voice] = (voice.Clip, voice.ClipFrame);
    }

    /// <summary>Chooses the same clips as another provider, and reports each of them.</summary>
    sealed class NotedClips(IAudioClipProvider provider, Action<AudioEffect, SoundClip> note) : IAudioClipProvider
    {
        public bool TryGetClip(AudioEffect context, [NotNullWhen(true)] out SoundClip? clip)
        {
            if (!provider.TryGetClip(context, out clip)) return false;

            note(context, clip);
            return true;
        }
    }
}
