namespace Engine;

/// <summary>
/// A component that content can attach to the objects of a scene or screen. Content sets its public fields and listens
/// to its public events. A field of a component or scene object takes the name of an object, and is set before the
/// component is created; without a name it takes the component of that type on the same object.
/// </summary>
public interface IContentComponent;
