using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the written music of the game has no wrong notes.</summary>
public class ScoreTests
{
    const float HeldBeats = 1.25f;              // a shorter note may pass between two that fit
    const float Tolerance = 0.1f;               // in beats; how far a note may reach into the next chord
    const float ClashSeconds = 0.4f;

    const int Performances = 40;                // of each tune; enough that all that may differ is heard together

    static readonly Performance[] performances =
    [
        .. from tune in ScoreReader.ReadTunes(ContentFiles.Read("sounds", "*.txt"))
           from seed in Enumerable.Range(1, Performances)
           select (Performance)tune.PerformAnew(seed),
    ];
    static readonly List<ScorePassage> passages = [.. performances.SelectMany(ScoreReader.Read)];

    [Fact]
    public void Every_note_that_is_held_belongs_to_the_chords_under_it() => AssertNone(
        from passage in passages
        from note in passage.Notes
        where note.Beats >= HeldBeats
        from beat in Enumerable.Range(0, (int)MathF.Ceiling(note.Beats - Tolerance))
        let chord = passage.GetChord(note.Start + beat)
        where chord is not null && note.Semitone != chord.GetTone(1, note.Semitone)
            && note.Semitone != chord.GetBass(note.Semitone)
        select $"{note} does not belong to its chord");

    [Fact]
    public void No_two_notes_stay_a_semitone_apart() => AssertNone(
        from passage in passages
        from low in passage.Notes
        from high in passage.Notes
        where (high.Semitone - low.Semitone) % 12 == 1
        let beats = MathF.Min(low.End, high.End) - MathF.Max(low.Start, high.Start)
        where beats * 60 / passage.Pass.BeatsPerMinute >= ClashSeconds
        select $"{high} clashes with {low}");

    // Voices that move in octaves or fifths are heard as one. Only a melody that is doubled is meant to.
    [Fact]
    public void No_melody_moves_in_octaves_or_fifths_with_another_voice_from_bar_to_bar() => AssertNone(
        from passage in passages
        let voices = passage.GetVoices().ToList()
        from melody in voices.Where(static voice => voice[0].Part.IsMelody)
        from other in voices.Where(voice => voice[0].Part.Bars != melody[0].Part.Bars)
        let firstBeats = melody
            .Join(other, static note => note.Start, static note => note.Start, static (a, b) => (Note: a, Other: b))
            .Where(pair => pair.Note.Start % passage.Pass.BeatsPerBar == 0).ToList()
        from step in firstBeats.Zip(firstBeats.Skip(1))
        where step.Second.Note.Start - step.First.Note.Start == passage.Pass.BeatsPerBar
            && IsParallel(step.First, step.Second)
        select $"{step.Second.Note} moves in parallel with {step.Second.Other}");

    [Fact]
    public void No_two_melodies_move_in_octaves_or_fifths_from_beat_to_beat() => AssertNone(
        from passage in passages
        let melodies = passage.GetVoices().Where(static voice => voice[0].Part.IsMelody).ToList()
        from melody in melodies
        from other in melodies.Where(voice => voice[0].Part.Bars != melody[0].Part.Bars)
        let beats =
            (from beat in Enumerable.Range(0, passage.Pass.BarCount * passage.Pass.BeatsPerBar)
             let pair = (Note: FindNote(melody, beat), Other: FindNote(other, beat))
             where pair.Note is not null && pair.Other is not null
             select pair).ToList()
        from step in beats.Zip(beats.Skip(1))
        where IsParallel(step.First!, step.Second!)
        select $"{step.Second.Note} moves in parallel with {step.Second.Other}");

    /// <summary>Returns the note that a voice sings or holds on a beat of the section, or null if it rests.</summary>
    static ScoreNote? FindNote(ScoreNote[] voice, int beat) =>
        Array.FindLast(voice, note => note.Start <= beat && note.End > beat + Tolerance);

    static bool IsParallel((ScoreNote Note, ScoreNote Other) from, (ScoreNote Note, ScoreNote Other) to)
    {
        const int Fifth = 7, Octave = 12;       // in semitones
        int movement = to.Note.Semitone - from.Note.Semitone, otherMovement = to.Other.Semitone - from.Other.Semitone;
        int interval = Math.Abs(from.Note.Semitone - from.Other.Semitone) % Octave;
        return interval is 0 or Fifth && Math.Abs(to.Note.Semitone - to.Other.Semitone) % Octave == interval
            && movement * otherMovement > 0;
    }

    [Fact]
    public void A_tune_that_rests_has_come_back_to_its_tonic() => AssertNone(
        from tune in performances
        let passes = tune.Arrangement.Select(static entry => entry.Pass).Distinct().ToList()
        let first = passes.Find(pass => passes.Count(other => other.Section == pass.Section) > 1) ?? passes[0]
        where tune.RestSeconds > 0 && GetBass(first, bar: 0) != GetBass(passes[^1], passes[^1].BarCount - 1)
        select $"{tune.Name} ends on another chord than its first section that returns begins with");

    static int? GetBass(SectionPass pass, int bar) => pass.GetChord(new(bar, 0))?.GetBass(0) + pass.Transposition;

    static void AssertNone(IEnumerable<string> faults)
    {
        string list = string.Join('\n', faults.Distinct());
        Assert.True(list == "", list);
    }
}
