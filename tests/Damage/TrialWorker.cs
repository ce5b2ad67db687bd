using Game.Tests;

namespace Damage;

/// <summary>
/// Runs a share of the trials in a process of its own. It prints one line before each trial and one with its outcome,
/// with tabs between the words.
/// </summary>
static class TrialWorker
{
    public const string Began = "began";
    public const string Finished = "finished";

    /// <summary>How many times a file on this machine is damaged for each time that the cloud is.</summary>
    const int DamagesPerCloudTrial = 5;

    /// <summary>
    /// Runs every <paramref name="step"/>-th trial. The disk faults come first, then the damaged files, and last the
    /// damaged clouds.
    /// </summary>
    public static void Run(int fileCount, int seed, int first, int step)
    {
        var report = Console.Out;
        Console.SetOut(TextWriter.Null);        // the game's log
        Console.SetError(TextWriter.Null);
        GameHost.RecordInitialState();

        var intact = InTemporaryFolder(static folder => new IntactFiles(folder));
        var faults = DiskFaultTrial.ListAll(intact);
        int cloudCount = fileCount / DamagesPerCloudTrial;
        for (int number = first; number < faults.Count + fileCount + cloudCount; number += step)
        {
            var random = new Random(unchecked(seed * 1_000_003 + number - faults.Count));
            ITrial trial =
                number < faults.Count ? faults[number]
                : number < faults.Count + fileCount ? new DamageTrial(intact, random)
                : new CloudTrial(intact, random);

            report.WriteLine($"{Began}\t{number}\t{trial.GetType().Name}\t{trial.Description}");
            var (outcome, message) = Judge(trial);
            report.WriteLine($"{outcome}\t{message.ReplaceLineEndings(" ")}");
        }
        report.WriteLine(Finished);
    }

    /// <summary>Runs a trial, and returns its outcome with a description of any harm.</summary>
    public static (Outcome, string) Judge(ITrial trial)
    {
        try
        {
            return (InTemporaryFolder(trial.Run), "");
        }
        catch (HarmException harm)
        {
            return (harm.Outcome, harm.Message);
        }
        catch (Exception error)
        {
            return (error is TimeoutException ? Outcome.BlockedStart : Outcome.Crash, error.ToString());
        }
    }

    static T InTemporaryFolder<T>(Func<string, T> work)
    {
        string folder = Directory.CreateTempSubdirectory("damage").FullName;
        try
        {
            return work(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
