using System.Reflection;

namespace Engine;

/// <summary>
/// A component as a content file describes it. The description is read anew for each object that gets the component, so
/// that no two objects share anything but assets.
/// </summary>
public sealed class ComponentTemplate
{
    readonly AssetContext context;
    readonly Func<AssetContext, Component> read;

    internal ComponentTemplate(AssetContext assetContext, Func<AssetContext, Component> read)
    {
        this.read = read;
        context = assetContext.ForComponent();
        Prototype = read(context);
        assetContext.Add(context);
    }

    /// <summary>A component with the same values, which belongs to no object.</summary>
    public Component Prototype { get; }

    internal NewComponent Create()
    {
        var reading = context.ForComponent();
        return new(read(reading), reading);
    }
}

/// <summary>A component that was read from content, and still lacks its references into the scene.</summary>
sealed record NewComponent(Component Component, AssetContext Reading)
{
    /// <summary>Attaches the component to an object, from which the names of others are looked up.</summary>
    /// <exception cref="ContentError">The scene lacks something that the component needs.</exception>
    public void AttachTo(SceneObject host)
    {
        Reading.Bind(host);
        FindPlace(host).Add(Component);
    }

    SceneObject FindPlace(SceneObject host)
    {
        if (Component.GetType().GetCustomAttribute<AttachesToAttribute>() is not { } place) return host;

        object found = Reading.Refer("").Find(place.Type, host);
        return found as SceneObject ?? ((Component)found).Object;
    }
}
