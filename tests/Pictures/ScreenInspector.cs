using Engine;

namespace Game.Tests;

/// <summary>Looks for faults on screens as a player would meet them, and writes a line for each fault.</summary>
sealed class ScreenInspector(TextWriter output)
{
    readonly IScreenCheck[] checks = [new TextCheck(), new SizeCheck(), new FocusCheck(), new TabCheck()];

    public int FaultCount { get; private set; }

    /// <param name="name">The name of the picture that would show the screen.</param>
    public void Inspect(string name, GameHost game, SimulatedGamepad gamepad)
    {
        foreach (var check in checks)
        {
            foreach (string fault in check.FindFaults(game, gamepad))
            {
                FaultCount++;
                output.WriteLine($"{name}: {fault}");
            }
        }
    }
}

/// <summary>A rule that every screen has to keep.</summary>
interface IScreenCheck
{
    /// <summary>
    /// Returns a sentence for each fault of the screen that is shown now. The screen must be the same afterwards, as
    /// further pictures follow from it.
    /// </summary>
    IEnumerable<string> FindFaults(GameHost game, SimulatedGamepad gamepad);
}
