namespace Engine;

/// <summary>
/// An object that its owner keeps in a read-only field. Content gives it a single value instead of writing its members.
/// </summary>
public interface IContentValue<in T>
{
    void Set(T value);
}
