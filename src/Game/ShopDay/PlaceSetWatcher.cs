using Engine;
using Framework;

namespace Game;

/// <summary>
/// Reports during a shop day when the condition of any <see cref="PlaceSet"/> of a scene changes, and when one of them
/// should be built in advance.
/// </summary>
/// <param name="address">The scene's address.</param>
sealed class PlaceSetWatcher(string address, Action onChanged, Action<PlaceSet> onPreload) : Component
{
    readonly List<Conditional> conditionals = [];

    protected override void OnStarted()
    {
        foreach (var set in CMSManager.GetAtomsOfType<PlaceSet>().Where(set => set.sceneName.Is(address)))
        {
            Watch(set.conditional, _ => onChanged());
            Watch(set.preloadConditional, holds =>
            {
                if (holds) onPreload(set);
            });
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var conditional in conditionals) conditional.Dispose();
    }

    void Watch(Conditional conditional, Action<bool> listener)
    {
        var watched = conditional.CopyForHolder();
        conditionals.Add(watched);

        // The night's change of date finds a scene that is about to go.
        watched.Setup(holds =>
        {
            if (Location.IsOnLocation) listener(holds);
        });
    }
}
