namespace Engine;

/// <summary>A position in a section of a tune: a bar, counted from 0, and the fraction of it that has passed.</summary>
readonly record struct BarPosition(int Bar, float Fraction);

/// <summary>One play-through of a section in a tune: its start time, tempo, transposition and chords.</summary>
sealed record SectionPass
{
    const float Epsilon = 0.001f;               // makes up for rounding in fractions such as a third of a bar

    public float BeatsPerMinute { get; init; } = 100;
    public int BeatsPerBar { get; init; } = 4;
    public float Swing { get; init; } = 0.5f;               // where in a beat its second half starts; 0.5 is straight
    public float Volume { get; init; } = 1;

    public string Section { get; init; } = "";              // as the form names it, such as A+2
    public float Start { get; init; }                       // in seconds from the start of the tune
    public int Number { get; init; }                        // 1 the first time the section is played
    public int Transposition { get; init; }                 // in semitones
    public int BarCount { get; init; }
    public int SlowingBars { get; init; }                   // at the end, in which the tempo gives way
    public float Slowing { get; init; }                     // how much longer the last beat is than the others; 0.2 is a fifth
    public Chord[][] Chords { get; init; } = [];            // the chords of each bar

    /// <summary>The time at which the section ends, in seconds from the start of the tune.</summary>
    public float End => GetSeconds(new(BarCount, 0));

    /// <summary>Converts a bar position to seconds from the start of the tune, applying swing.</summary>
    public float GetSeconds(BarPosition position)
    {
        float beats = position.Fraction * BeatsPerBar;
        float wholeBeats = MathF.Floor(beats + Epsilon);
        float halfBeats = (beats - wholeBeats) * 2;
        float swungFraction = halfBeats < 1 ? halfBeats * Swing : Swing + (halfBeats - 1) * (1 - Swing);
        float beat = position.Bar * BeatsPerBar + wholeBeats + swungFraction;
        return Start + (beat + GetDelay(beat)) * 60 / BeatsPerMinute;
    }

    /// <summary>Returns by how many beats a beat of the section is late, because the tempo has given way.</summary>
    float GetDelay(float beat)
    {
        int slowingBeats = SlowingBars * BeatsPerBar;
        float slowedBeats = beat - (BarCount * BeatsPerBar - slowingBeats);
        return slowedBeats > 0 ? Slowing * slowedBeats * slowedBeats / (2 * slowingBeats) : 0;
    }

    /// <summary>
    /// Returns the musical chord at a position in a section of a tune, or null if the section has no chords.
    /// </summary>
    public Chord? GetChord(BarPosition position)
    {
        if (Chords.Length == 0) return null;

        var bar = Chords[position.Bar % Chords.Length];
        return bar[(int)((position.Fraction + Epsilon) * bar.Length)];
    }
}
