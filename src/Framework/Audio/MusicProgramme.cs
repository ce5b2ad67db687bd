using Engine;

namespace Framework;

/// <summary>
/// Decides what follows when a piece of music has ended and rested. Its effect chooses the next piece, which may be the
/// same one, performed anew.
/// </summary>
static class MusicProgramme
{
    static readonly List<Entry> entries = [];

    /// <summary>Returns a piece of music as it sounds this time.</summary>
    public static SoundClip Perform(SoundClip piece) => piece.PerformAnew(Rng.PresentationSource.Next());

    /// <summary>Lets a playback of music go on after its piece, until it is stopped. Endless loops are left alone.</summary>
    public static void Continue(AudioEffect effect, AudioPoolContext context)
    {
        if (context.AudioSource is { Clip: { RestSeconds: > 0 } piece }) entries.Add(new(effect, context, piece));
    }

    public static void Update()
    {
        entries.RemoveAll(static entry => !entry.Context.IsActive);
        foreach (var entry in entries) entry.Update();
    }

    sealed class Entry(AudioEffect effect, AudioPoolContext context, SoundClip piece)
    {
        public AudioPoolContext Context => context;

        public void Update()
        {
            var voice = context.AudioSource!;
            if (!voice.Exists() || voice.NextClip is not null) return;

            if (voice.Clip is { } current && current != piece)
            {
                AudioSourcePool.UnloadLater(piece);
                piece = current;
                if (AudioDevice.IsOpen) piece.Load();
            }

            // The next piece is chosen only now. If the present one is left before its end, it goes on the next time.
            if (voice.ClipFrame < piece.Frames) return;

            LoopPositions.Forget(piece);
            if (effect.audioClipProvider.TryGetClip(effect, out var next)) voice.GoOnWith(Perform(next));
        }
    }
}
