namespace Engine;

/// <summary>A moment in a section: a bar, and how much of it is over.</summary>
readonly record struct Moment(int Bar, float Share);

/// <summary>A section, played once.</summary>
sealed record SectionPass
{
    const float Nearly = 0.001f;            // what thirds of a bar lose by rounding

    public float BeatsPerMinute { get; init; } = 100;
    public int Beats { get; init; } = 4;                            // of a bar
    public float Swing { get; init; } = 0.5f;                       // where in a beat its second half begins
    public float Loudness { get; init; } = 1;

    public float Start { get; init; }                               // in seconds
    public int Number { get; init; }                                // 1 when the section is played for the first time
    public int Steps { get; init; }                                 // how much higher than written
    public int Bars { get; init; }
    public Chord[][] Chords { get; init; } = [];

    public float SecondsAt(Moment moment)
    {
        float beat = moment.Share * Beats, whole = MathF.Floor(beat + Nearly), half = (beat - whole) * 2;
        float share = half < 1 ? half * Swing : Swing + (half - 1) * (1 - Swing);
        return Start + (moment.Bar * Beats + whole + share) * 60 / BeatsPerMinute;
    }

    public Chord? ChordAt(Moment moment)
    {
        if (Chords.Length == 0) return null;
        var bar = Chords[moment.Bar % Chords.Length];
        return bar[(int)((moment.Share + Nearly) * bar.Length)];
    }
}
