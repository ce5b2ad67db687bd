namespace Engine;

/// <summary>
/// Attaches the components that content has for its object when the object enters the world. A disabled one attaches
/// none.
/// </summary>
/// <param name="getTemplates">Lists the components, in the order in which they are attached.</param>
public sealed class ComponentHost(Func<IEnumerable<ComponentTemplate>> getTemplates) : Component
{
    List<NewComponent>? components;

    /// <summary>The components that still lack something which they need.</summary>
    readonly List<NewComponent> waiting = [];

    /// <summary>The components, which exist before they are attached, so that they can refer to each other.</summary>
    List<NewComponent> Components => components ??= [.. getTemplates().Select(static template => template.Create())];

    /// <summary>Returns the first of the components that is of a type, attached or not, or null.</summary>
    internal Component? Find(Type type) =>
        Components.Find(created => type.IsInstanceOfType(created.Component))?.Component;

    /// <summary>Returns the first of the components that is of a type and comes from an asset, or null.</summary>
    internal Component? Find(Type type, Asset? source) => Components
        .Find(created => created.Reading.Asset == source && type.IsInstanceOfType(created.Component))?.Component;

    protected override void OnCreated()
    {
        if (!Enabled) return;

        foreach (var created in Components)
        {
            if (TryAttach(created) is not null) waiting.Add(created);
        }
    }

    /// <summary>Attaches what needed something that exists only now, such as the body of a person.</summary>
    protected override void OnStarted()
    {
        foreach (var created in waiting)
        {
            if (TryAttach(created) is { } error) Log.Error(error.Message);      // the component is left out
        }
    }

    ContentError? TryAttach(NewComponent created)
    {
        try
        {
            created.AttachTo(Object);
            return null;
        }
        catch (ContentError error)
        {
            return error;
        }
    }
}
