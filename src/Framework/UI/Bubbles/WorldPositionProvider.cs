using Engine;

namespace Framework;

/// <summary>
/// A component that publishes a point of the world under a name while it is enabled, for UI elements to follow. Of two
/// with the same name, the one enabled first counts.
/// </summary>
public sealed class WorldPositionProvider : Component, IContentComponent
{
    static readonly Dictionary<string, IViewportPositionProvider> PositionProviders = [];

    /// <summary>The name of the point. By default, the name of the component's object.</summary>
    public string id { get => field ?? Object.Name; init; }

    /// <summary>Supplies the point. By default, it is the position of the component's object.</summary>
    public IViewportPositionProvider positionProvider
    {
        get => field ??= new TransformViewportPositionProvider { transform = Object };
        init;
    }

    /// <summary>Returns the published point of a name, or null if there is none.</summary>
    public static IViewportPositionProvider? Find(string name) => PositionProviders.GetValueOrDefault(name);

    protected override void OnEnabled()
    {
        if (!PositionProviders.TryAdd(id, positionProvider)) Log.Warning($"[{this}] the name '{id}' is already taken");
    }

    protected override void OnDisabled()
    {
        if (Find(id) == positionProvider) PositionProviders.Remove(id);
    }
}
