using System.Diagnostics;
using Framework;
using Game.Tests;

namespace Crash;

/// <summary>
/// Starts one game process after another on the same data folder, going round its early and late runs, and kills each
/// at a random moment. Counts the states that the following starts find.
/// </summary>
/// <param name="command">The command of the process, <see cref="SavingProcess"/> or <see cref="TradingProcess"/>.</param>
sealed class CrashTester(string command, int kills)
{
    const int MaxSavesBeforeKill = 5;

    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;

    // For each slot that has been started, the numbers of the last state that was saved and of the last whose save was
    // begun.
    readonly (int Saved, int Begun)?[] slots = new (int, int)?[SaveManager.SAVE_COUNT];

    /// <summary>The state on the map that each saved state led to.</summary>
    readonly Dictionary<(int Slot, int Saved), int> mornings = [];

    /// <summary>Whether only kills during a save count. Between two saves, nothing could go wrong.</summary>
    readonly bool onlyKillsSaves = command == SavingProcess.Command;

    public int RunsBeforeSave { get; private set; }
    public int RunsAfterSave { get; private set; }
    public int RunsLost { get; private set; }

    public void Run()
    {
        RunAccount.InstallPremadeRuns(folder);
        for (int kill = 0; kill < kills;)
        {
            if (StartAndKill(kill % slots.Length)) kill++;
        }

        // One more start for each slot, to check what the last kills left.
        for (int slot = 0; slot < slots.Length; slot++) StartAndKill(slot);

        if (RunsLost == 0) Directory.Delete(folder, recursive: true);
    }

    /// <summary>Runs one game process until it is killed. Returns whether the kill counts.</summary>
    bool StartAndKill(int slot)
    {
        string[] arguments = [command, folder, $"{slot + 1}"];
        using var process = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, arguments) { RedirectStandardOutput = true })!;

        bool isSaving = false;
        bool isKilled = false;
        int savesLeft = Random.Shared.Next(1, MaxSavesBeforeKill + 1);
        var sinceLastSave = Stopwatch.StartNew();

        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split(' ') is not [var message, var number] || !int.TryParse(number, out int state)) continue;

            switch (message)
            {
                case Reports.Saving:
                    isSaving = true;
                    slots[slot] = (slots[slot]!.Value.Saved, state);

                    // The next save will begin about as long after this one as this one did after the last.
                    if (savesLeft == 0) KillAfter(sinceLastSave.Elapsed * Random.Shared.NextDouble());
                    savesLeft--;
                    sinceLastSave.Restart();
                    break;
                case Reports.Saved:
                    isSaving = false;
                    slots[slot] = (state, state);
                    break;
                case Reports.Morning:
                    CompareMornings(slot, state);
                    break;
                case Reports.Found or Reports.Mixed or Reports.Torn:
                    Count(slot, message, state);
                    slots[slot] = (state, state);
                    break;
            }
        }

        if (!isKilled) throw new InvalidOperationException($"the game in slot {slot + 1} of {folder} ended by itself");
        return isSaving || !onlyKillsSaves;

        void KillAfter(TimeSpan delay) => Task.Delay(delay).ContinueWith(_ =>
        {
            isKilled = true;
            process.Kill();
        });
    }

    /// <summary>Counts the state that a start found as the one before the kill, the one after it, or a loss.</summary>
    void Count(int slot, string message, int state)
    {
        bool isSound = message == Reports.Found;
        if (slots[slot] is not var (saved, begun)) (saved, begun) = (state, state);
        else if (isSound && state == saved && (saved != begun || !onlyKillsSaves)) RunsBeforeSave++;
        else if (isSound && state == begun && saved != begun) RunsAfterSave++;

        if (!isSound || state != saved && state != begun)
            ReportLoss(slot, $"{message} {state}, but {saved} was saved and {begun} begun");
    }

    /// <summary>Checks that the same save always leads to the same morning, however often the game is started.</summary>
    void CompareMornings(int slot, int morning)
    {
        var save = (slot, slots[slot]!.Value.Saved);
        if (mornings.TryAdd(save, morning) || mornings[save] == morning) return;

        ReportLoss(slot, $"the save {save.Saved} led to the morning {mornings[save]}, and now to {morning}");
    }

    void ReportLoss(int slot, string message)
    {
        RunsLost++;
        Console.WriteLine($"slot {slot + 1} in {folder}: {message}");
    }
}
