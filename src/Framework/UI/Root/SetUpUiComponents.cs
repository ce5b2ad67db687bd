using Engine;

namespace Framework;

/// <summary>
/// Sets up every <see cref="SetupableBehaviour"/> below its object in priority order, before any of them starts, and
/// disposes them on destruction. A failed set-up is logged and does not stop the others.
/// </summary>
public sealed class SetUpUiComponents : Component
{
    protected override void OnCreated()
    {
        foreach (var behaviour in Behaviours.OrderByDescending(static behaviour => behaviour.GetPriority()))
        {
            try
            {
                behaviour.ManuallySetup();
            }
            catch (Exception error)
            {
                Log.Exception(behaviour, error);
                Log.Error($"Failed to Set Up {behaviour.Object.Name}");
            }
        }
    }

    // Not OnDestroyed, which comes too late: the children are destroyed before their parent.
    protected override void OnDisabled()
    {
        if (!IsDestroyed) return;

        foreach (var behaviour in Behaviours.OrderBy(static behaviour => behaviour.GetPriority()))
            behaviour.ManuallyDispose();
    }

    List<SetupableBehaviour> Behaviours => Object.GetAll<SetupableBehaviour>();
}
