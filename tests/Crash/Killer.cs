using System.Diagnostics;
using Game;

namespace Crash;

/// <summary>Ends one game after the other at a random moment, each time in another slot of the same folder.</summary>
sealed class Killer(int kills)
{
    const int LongestLife = 80;             // milliseconds after the game has been found whole: a dozen saves

    readonly string folder = Directory.CreateTempSubdirectory("crash").FullName;
    readonly (int Saved, int Begun)[] slots = new (int, int)[SaveManager.SAVE_COUNT];

    public int Lost { get; private set; }

    public void Work()
    {
        for (int kill = 0; kill < kills;)
            if (EndOne(kill % slots.Length)) kill++;
        for (int slot = 0; slot < slots.Length; slot++) EndOne(slot);           // the last ones have to be found, too
        if (Lost == 0) Directory.Delete(folder, recursive: true);
    }

    /// <summary>False when it was not just saving.</summary>
    bool EndOne(int slot)
    {
        using var victim = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["victim", folder, $"{slot + 1}"]) { RedirectStandardOutput = true })!;
        bool isSaving = false;
        while (victim.StandardOutput.ReadLine() is { } line)
        {
            if (line.Split(' ') is not [var what, var number] || !int.TryParse(number, out int state)) continue;
            isSaving = what == Victim.Saving;
            switch (what)
            {
                case Victim.Saving: slots[slot].Begun = state; break;
                case Victim.Saved: slots[slot].Saved = state; break;
                case Victim.Found or Victim.Mixed:
                    Judge(slot, what, state);
                    slots[slot] = (state, state);
                    Task.Delay(Random.Shared.Next(LongestLife)).ContinueWith(_ => victim.Kill());
                    break;
            }
        }
        return isSaving;
    }

    void Judge(int slot, string what, int state)
    {
        if (what == Victim.Found && state >= slots[slot].Saved && state <= slots[slot].Begun) return;
        Lost++;
        Console.WriteLine($"slot {slot + 1} in {folder}: {what} {state}, but {slots[slot].Saved} was saved and {slots[slot].Begun} begun");
    }
}
