using Engine;
using Framework;

namespace Game;

/// <summary>Logs the date of the run, when a developer asks.</summary>
public sealed class DialogTest : Component, IContentComponent
{
    public void Test() => Log.Message($"{this}: {Date.Today}");
}
