using Engine;

namespace Game;

/// <summary>Sets up all parts of the interface below it, before any of them starts. One that fails does not stop the others.</summary>
public sealed class SetUpUiComponents : Component
{
    protected override void OnCreated()
    {
        foreach (var part in Parts.OrderByDescending(static part => part.GetPriority()))
        {
            try { part.ManuallySetup(); }
            catch (Exception error)
            {
                Log.Exception(part, error);
                Log.Error($"Failed to Set Up {part.Object.Name}");
            }
        }
    }

    /// <summary>The last moment at which no part has been destroyed yet.</summary>
    protected override void OnDisabled()
    {
        if (!IsDestroyed) return;
        foreach (var part in Parts.OrderBy(static part => part.GetPriority())) part.ManuallyDispose();
    }

    List<SetupableBehaviour> Parts => Object.GetAll<SetupableBehaviour>();
}
