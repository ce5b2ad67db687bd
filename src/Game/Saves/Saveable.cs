namespace Game;

/// <summary>
/// What a save holds. Its public fields are written, and nothing else. <c>[Kind("…")]</c> gives it the name by which saves
/// know it: for ever, whatever the class is called.
/// </summary>
public abstract class Saveable
{
    /// <summary>All objects of the run are there, but none has heard of it yet.</summary>
    protected internal virtual void OnPreLoad() { }
    protected internal virtual void OnPostLoad() { }
    protected internal virtual void OnPreSave() { }
    protected internal virtual void OnPostSave() { }
}
