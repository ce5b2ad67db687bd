namespace Game;

/// <summary>What a save holds. Only public fields are written.</summary>
public abstract class Saveable
{
    protected internal virtual void OnPreLoad() { }
    protected internal virtual void OnPostLoad() { }
    protected internal virtual void OnPreDispose() { }
}
