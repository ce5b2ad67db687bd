using Engine;
using Framework;

namespace Game;

/// <summary>Logs the date of the run, when a developer asks.</summary>
public sealed class DialogTest : Component
{
    public void Test() => Log.Message($"{this}: {Date.Today}");
}
