namespace Engine;

/// <summary>Notes that sound well together, by the name that songbooks give them: <c>Am7</c>, <c>D/F#</c>.</summary>
sealed class Chord(int root, int bass, int[] intervals)
{
    static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["dim"] = [0, 3, 6], ["aug"] = [0, 4, 8], ["sus"] = [0, 5, 7], ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11], ["add9"] = [0, 2, 4, 7], ["9"] = [0, 2, 4, 7, 10], ["m7b5"] = [0, 3, 6, 10],
    };

    public static Chord? Find(string name)
    {
        string[] halves = name.Split('/');
        if (!ChromaticScale.TryParseStep(halves[0], out int root, out int length) || !kinds.TryGetValue(halves[0][length..], out int[]? intervals)) return null;
        return halves.Length == 1 ? new(root, root, intervals) : ChromaticScale.TryParseStep(halves[1], out int bass, out _) ? new(root, bass, intervals) : null;
    }

    /// <summary>The chord's tones from a step upwards, beginning with 1.</summary>
    public int Tone(int number, int lowest)
    {
        int step = lowest - 1;
        while (number > 0)
            if (intervals.Contains(Above(root, ++step))) number--;
        return step;
    }

    /// <summary>What a bass player puts on the first beat.</summary>
    public int Bass(int lowest) => lowest + Above(lowest, bass);

    /// <summary>What a bass player puts on the second one.</summary>
    public int Fifth(int lowest) => lowest + Above(lowest, root + intervals[2]);

    static int Above(int from, int to) => ((to - from) % 12 + 12) % 12;
}
