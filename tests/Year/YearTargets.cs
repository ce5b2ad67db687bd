using Game.Tests;

namespace Year;

/// <summary>What a year was designed to bring the two model players.</summary>
static class YearTargets
{
    /// <summary>The days in the evening of which the players are compared with the design.</summary>
    public static int[] Days { get; } = [7, 14, 28, 56, 84, 112];

    // The median at the end of each of those days, and the range of eight years in ten.
    const string Table = """
        careless  | money   | 430 (118-590)       | 245 (119-408)       | 296 (126-526)       | 400 (189-657)       | 486 (207-824)       | 482 (248-847)
        careless  | profit  | 515 (405-612)       | 842 (687-990)       | 1610 (1259-1902)    | 3812 (3239-4483)    | 6760 (5696-7689)    | 9725 (8438-10902)
        careless  | sold    | 11 (9-12)           | 11 (8-12)           | 11 (7-13)           | 16 (12-22)          | 19 (15-23)          | 18 (13-23)
        careless  | things  | 2                   | 6 (4-7)             | 8 (6-10)            | 15 (12-18)          | 24 (21-27)          | 31 (28-32)
        careless  | appeals | 0                   | 0                   | 0 (0-1)             | 1 (0-2)             | 2 (1-4)             | 4 (2-6)
        careless  | places  | 2 (2-3)             | 3 (2-3)             | 3 (3-4)             | 5                   | 5                   | 6
        careless  | stamps  | 1                   | 1 (1-2)             | 2 (1-3)             | 5 (4-7)             | 9 (7-10)            | 12 (10-13)
        attentive | money   | 172 (130-544)       | 382 (275-516)       | 402 (257-600)       | 635 (432-912)       | 787 (489-1197)      | 1405 (657-2132)
        attentive | profit  | 555 (507-605)       | 1252 (1063-1414)    | 2973 (2740-3200)    | 8615 (8122-9158)    | 15548 (14852-16220) | 24027 (23180-24948)
        attentive | sold    | 13 (12-14)          | 18 (16-19)          | 23 (20-26)          | 37 (33-41)          | 37 (34-40)          | 39 (35-42)
        attentive | things  | 2                   | 8 (7-10)            | 12 (11-13)          | 25 (23-26)          | 33 (32-33)          | 36
        attentive | appeals | 0                   | 0                   | 1 (0-1)             | 6 (5-7)             | 11 (10-11)          | 17 (16-17)
        attentive | places  | 3 (2-3)             | 3                   | 4                   | 5                   | 5                   | 6
        attentive | stamps  | 1                   | 3 (3-4)             | 5 (4-6)             | 10 (9-11)           | 15 (14-15)          | 18
        """;

    static readonly Dictionary<(string Player, string Figure), Spread[]> targets = Table
        .Split('\n')
        .Select(static line => line.Split('|', StringSplitOptions.TrimEntries))
        .ToDictionary(static row => (row[0], row[1]), static row => Array.ConvertAll(row[2..], Spread.Parse));

    /// <summary>Returns what a figure of a model player should be at the end of one of <see cref="Days"/>.</summary>
    public static Spread Get(string player, string figure, int day) =>
        targets[(player, figure)][Array.IndexOf(Days, day)];
}
