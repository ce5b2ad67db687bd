using Engine;

namespace Game;

/// <summary>Reports when the condition of any <see cref="PlaceSet"/> of a scene changes during a shop day.</summary>
/// <param name="address">The scene's address.</param>
sealed class PlaceSetWatcher(string address, Action onChanged) : Component
{
    Conditional[] conditionals = [];

    protected override void OnStarted()
    {
        conditionals =
        [
            .. from set in CMSManager.GetAtomsOfType<PlaceSet>()
               where set.sceneName.Is(address)
               select set.conditional.CopyForHolder(),
        ];
        foreach (var conditional in conditionals) conditional.Setup(_ => Report());
    }

    protected override void OnDestroyed()
    {
        foreach (var conditional in conditionals) conditional.Dispose();
    }

    // The night's change of date finds a scene that is about to go.
    void Report()
    {
        if (Location.IsOnLocation) onChanged();
    }
}
