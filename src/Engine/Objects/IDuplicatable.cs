namespace Engine;

/// <summary>
/// An object that can be copied. The copy has the same values in all fields, and so shares the objects that these refer
/// to.
/// </summary>
/// <typeparam name="T">The class of the object, or a base class.</typeparam>
public interface IDuplicatable<out T>
{
    T Duplicate()
    {
        var copy = (IDuplicatable<T>)Snapshot.ShallowCopy(this);
        copy.OnDuplicated();
        return (T)copy;
    }

    /// <summary>Called on a new copy: the place to replace what it must not share with its original.</summary>
    void OnDuplicated() { }
}
