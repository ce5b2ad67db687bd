namespace Crash;

/// <summary>
/// The lines by which a game process tells what it is doing. Each has a first word and the number of a state of the
/// run.
/// </summary>
static class Reports
{
    /// <summary>The start has found a run that is all right by itself.</summary>
    public const string Found = "found";

    /// <summary>The start has found a run with parts of different states.</summary>
    public const string Mixed = "mixed";

    /// <summary>The start has found a run, but one of its files is damaged.</summary>
    public const string Torn = "torn";

    public const string Saving = "saving";
    public const string Saved = "saved";

    /// <summary>The state on the map, once all that the day has brought has been confirmed.</summary>
    public const string Morning = "morning";

    /// <summary>The start has made the run the same on this machine and in the cloud, without a question.</summary>
    public const string Alike = "alike";

    /// <summary>The same, after a question.</summary>
    public const string Asked = "asked";

    /// <summary>A machine that joined has got the run from the cloud.</summary>
    public const string Joined = "joined";

    /// <summary>A machine and the cloud hold different runs, or only one of them has any.</summary>
    public const string Silent = "silent";

    public static void Write(string message, int state) => Console.WriteLine($"{message} {state}");
}
