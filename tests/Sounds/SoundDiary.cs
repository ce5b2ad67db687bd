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

    readonly Dictionary<SoundClip, HeardPiece> music = [];
    readonly Dictionary<string, HeardEffect> effects = [];
    Dictionary<Voice, int> musicFrames = [];    // how far each voice that plays music has come
    bool hasNewMusic;

    public SoundDiary(GameHost game)
    {
        foreach (var effect in CMSManager.GetAtomsOfType<AudioEffect>())
            effect.audioClipProvider = new NotedClips(effect.audioClipProvider, Note);
        game.OnFrame += FollowMusic;
    }

    public IReadOnlyCollection<HeardPiece> Music => music.Values;
    public IReadOnlyCollection<HeardEffect> Effects => effects.Values;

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
            music.TryAdd(clip, new(clip));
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
        if (hasNewMusic) musicFrames = FindMusic();
        hasNewMusic = false;

        foreach (var (voice, frame) in musicFrames)
        {
            if (!voice.IsPlaying || !music.TryGetValue(voice.Clip!, out var piece)) continue;

            bool isOpening = voice.Volume >= AudibleVolume && piece.Hear(frame, voice.ClipFrame);
            if (isOpening && !IsShopOpen) OpeningsInMornings.Add((Date.Today.TotalDays, piece.Name));
            musicFrames[voice] = voice.ClipFrame;
        }
    }

    Dictionary<Voice, int> FindMusic() => World.GetAll<Voice>(activeOnly: true)
        .Where(voice => voice.Clip is { } clip && music.ContainsKey(clip))
        .ToDictionary(static voice => voice, static voice => voice.ClipFrame);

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
