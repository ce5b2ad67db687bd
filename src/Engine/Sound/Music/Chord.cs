namespace Engine;

/// <summary>A musical chord, parsed from a chord symbol such as <c>Am7</c> or <c>D/F#</c>.</summary>
/// <param name="root">The pitch class of the root, in semitones above C.</param>
/// <param name="bass">The pitch class of the bass note, in semitones above C.</param>
/// <param name="intervals">Root, third, fifth, then any added tones; in semitones above the root, below 12.</param>
sealed class Chord(int root, int bass, int[] intervals)
{
    static readonly Dictionary<string, int[]> intervalsByQuality = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["dim"] = [0, 3, 6],
        ["aug"] = [0, 4, 8],
        ["sus"] = [0, 5, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["add9"] = [0, 4, 7, 2],
        ["9"] = [0, 4, 7, 10, 2],
        ["m7b5"] = [0, 3, 6, 10],
    };

    /// <summary>Parses a chord symbol. Returns null if the text is not a known chord.</summary>
    public static Chord? Parse(string symbol)
    {
        string[] parts = symbol.Split('/');
        if (!ChromaticScale.TryParsePitchClass(parts[0], out int root, out int rootLength)) return null;
        if (!intervalsByQuality.TryGetValue(parts[0][rootLength..], out int[]? intervals)) return null;
        if (parts.Length == 1) return new(root, root, intervals);

        return ChromaticScale.TryParsePitchClass(parts[1], out int bass, out _) ? new(root, bass, intervals) : null;
    }

    /// <summary>Returns the nth chord tone at or above a lowest note. Both notes are in semitones above C0.</summary>
    /// <param name="number">Counted from 1.</param>
    public int GetTone(int number, int lowest)
    {
        int semitone = lowest - 1;
        while (number > 0)
        {
            semitone++;
            if (intervals.Contains(IntervalUp(root, semitone))) number--;
        }
        return semitone;
    }

    /// <summary>Returns the chord's bass note at or above a lowest note. Both are in semitones above C0.</summary>
    public int GetBass(int lowest) => lowest + IntervalUp(lowest, bass);

    /// <summary>Returns the chord's fifth at or above a lowest note. Both are in semitones above C0.</summary>
    public int GetFifth(int lowest) => lowest + IntervalUp(lowest, root + intervals[2]);

    /// <summary>Returns the semitones, from 0 to 11, from one pitch class up to another.</summary>
    static int IntervalUp(int from, int to) => ((to - from) % 12 + 12) % 12;
}
