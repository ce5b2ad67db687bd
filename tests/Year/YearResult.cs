namespace Year;

/// <summary>What one player's run has brought, as the process that played it reports it.</summary>
sealed class YearResult
{
    /// <summary>The figures at the end of a day, by the day's number from 1 and the figure's name.</summary>
    public Dictionary<int, Dictionary<string, int>> Figures { get; init; } = [];

    /// <summary>The day on which Wrenfold was unfolded, or null.</summary>
    public int? DayOfEnding { get; set; }

    /// <summary>Why the run ended early, and what the game has logged as an error.</summary>
    public List<string> Faults { get; init; } = [];

    /// <summary>The bytes in use at the end of a day, after a full garbage collection.</summary>
    public Dictionary<int, long> Memory { get; init; } = [];

    public double Seconds { get; set; }
}
