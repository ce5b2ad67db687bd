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
        return Start + (position.Bar * BeatsPerBar + wholeBeats + swungFraction) * 60 / BeatsPerMinute;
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
