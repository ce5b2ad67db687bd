using Engine;

namespace Framework;

/// <summary>
/// Base class of the persistent objects of a run, whose public fields are saved. <c>[Kind("…")]</c> gives a class the
/// name by which saves know it, which must never change. Saved fields are checked by <see cref="SaveValidator"/>
/// on every load and save, so declare a field nullable if it may be null.
/// </summary>
/// <remarks>
/// When a load hook throws, the next copy of the save is loaded without a restart. Whatever a hook changes outside the
/// run must therefore be undone in <see cref="OnPreDispose"/>.
/// </remarks>
public abstract class Saveable
{
    /// <summary>
    /// Called when all objects of a run have been read, before any <see cref="OnPostLoad"/>. An exception rejects this
    /// copy of the save.
    /// </summary>
    protected internal virtual void OnPreLoad() { }

    /// <summary>
    /// Called when all objects of a run have had their <see cref="OnPreLoad"/>. An exception rejects this copy of the
    /// save.
    /// </summary>
    protected internal virtual void OnPostLoad() { }

    /// <summary>Called just before the object's fields are copied for a save.</summary>
    protected internal virtual void OnPreSave() { }

    /// <summary>Called just after the object's fields were copied for a save, before the file is written.</summary>
    protected internal virtual void OnPostSave() { }

    /// <summary>
    /// Called when the run is unloaded, while all its objects can still be reached. After a rejected load it is also
    /// called for objects whose load hooks never ran.
    /// </summary>
    protected internal virtual void OnPreDispose() { }

    /// <summary>Returns the object as a save would hold it, on one line of JSON.</summary>
    public string ToJson()
    {
        OnPreSave();
        string json = SaveJson.Write<object>(this);
        OnPostSave();
        return json;
    }

    /// <summary>Logs the object as a save would hold it, for developers.</summary>
    public void LogToString() => Log.Message(ToJson());
}
