using Engine;

namespace Game;

/// <summary>
/// Sets up every <see cref="SetupableBehaviour"/> below its object in priority order, before any of them starts, and
/// disposes them on destruction. A failed set-up is logged and does not stop the others.
/// </summary>
public sealed class SetUpUiComponents : Component
{
    protected override void OnCreated()
    {
        foreach (var part in Parts.OrderByDescending(static part => part.GetPriority()))
        {
            try
            {
                part.ManuallySetup();
            }
            catch (Exception error)
            {
                Log.Exception(part, error);
                Log.Error($"Failed to Set Up {part.Object.Name}");
            }
        }
    }

    // Not OnDestroyed, which comes too late: the children are destroyed before their parent.
    protected override void OnDisabled()
    {
        if (!IsDestroyed) return;

        foreach (var part in Parts.OrderBy(static part => part.GetPriority())) part.ManuallyDispose();
    }

    List<SetupableBehaviour> Parts => Object.GetAll<SetupableBehaviour>();
}
