using System.Globalization;
using Game.Tests;

namespace Year;

/// <summary>What a year was designed to bring the two model players.</summary>
static class YearTargets
{
    /// <summary>The days in the evening of which the players are compared with the design.</summary>
    public static int[] Days { get; } = [7, 14, 28, 56, 84, 112];

    // The median at the end of each day, and the range of eight years in ten. Two spaces separate the columns. What can be
    // found, one in each season, is among the things.
    const string Table = """
        player     day  money            profit               sold        things      appeals     places   stamps
        careless   7    430 (118-590)    515 (405-612)        11 (9-12)   2           0           2 (2-3)  1
        careless   14   245 (119-408)    842 (687-990)        11 (8-12)   6 (4-8)     0           3 (2-3)  1 (1-2)
        careless   28   296 (126-526)    1610 (1259-1902)     11 (7-13)   9 (6-11)    0 (0-1)     3 (3-4)  2 (1-3)
        careless   56   400 (189-657)    3812 (3239-4483)     16 (12-22)  17 (12-20)  1 (0-2)     5        5 (4-7)
        careless   84   486 (207-824)    6760 (5696-7689)     19 (15-23)  27 (21-31)  2 (1-4)     5        9 (7-10)
        careless   112  482 (248-847)    9725 (8438-10902)    18 (13-23)  35 (28-36)  4 (2-6)     6        12 (10-13)
        attentive  7    172 (130-544)    555 (507-605)        13 (12-14)  2           0           3 (2-3)  1
        attentive  14   382 (275-516)    1252 (1063-1414)     18 (16-19)  8 (7-11)    0           3        3 (3-4)
        attentive  28   402 (257-600)    2973 (2740-3200)     23 (20-26)  13 (11-14)  1 (0-1)     4        5 (4-6)
        attentive  56   635 (432-912)    8615 (8122-9158)     37 (33-41)  27 (23-28)  6 (5-7)     5        10 (9-11)
        attentive  84   787 (489-1197)   15548 (14852-16220)  37 (34-40)  36 (32-36)  11 (10-11)  5        15 (14-15)
        attentive  112  1405 (657-2132)  24027 (23180-24948)  39 (35-42)  40          17 (16-17)  6        18
        """;

    static readonly Dictionary<(string Player, int Day, string Figure), Spread> targets = ParseTable();

    /// <summary>Returns what a figure of a model player should be at the end of one of <see cref="Days"/>.</summary>
    public static Spread Get(string player, string figure, int day) => targets[(player, day, figure)];

    static Dictionary<(string Player, int Day, string Figure), Spread> ParseTable()
    {
        const StringSplitOptions Cells = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;

        string[][] rows = [.. Table.Split('\n').Select(static line => line.Split("  ", Cells))];
        var targets = new Dictionary<(string Player, int Day, string Figure), Spread>();
        foreach (string[] row in rows[1..])
        {
            int day = int.Parse(row[1], CultureInfo.InvariantCulture);
            for (int i = 2; i < row.Length; i++) targets[(row[0], day, rows[0][i])] = Spread.Parse(row[i]);
        }

        return targets;
    }
}
