namespace Engine;

/// <summary>
/// A component that content can attach to the objects of a scene. Content sets its public fields and properties, and
/// attaches calls to its public events. A member that holds a component or a scene object takes the name of an object,
/// and is set before the component is created. Without a name, a field gets the component on the same object.
/// </summary>
public interface IContentComponent;
