using Engine;

namespace Game;

/// <summary>Tells when what it knows may have changed.</summary>
public interface IUpdatable
{
    /// <param name="changed">Called at every change.</param>
    void Setup(Action changed);

    /// <param name="changed">The very object given at the set-up.</param>
    void Dispose(Action changed);
}

/// <summary>
/// What content writes to ask the game something: a <see cref="Condition"/> answers yes or no, a <see cref="DynamicFloat"/>
/// with a number. A new kind is a class with the members that content fills, its sources and its answer.
/// </summary>
public abstract class Formula : IUpdatable, IBelongsToAsset
{
    public object? Owner { get; set; }

    /// <summary>What the answer is made of. A change of any of it is reported as a change of the answer.</summary>
    protected virtual IEnumerable<IUpdatable> Sources => [];

    public virtual void Setup(Action changed)
    {
        foreach (var source in Sources) source.Setup(changed);
    }

    public virtual void Dispose(Action changed)
    {
        foreach (var source in Sources) source.Dispose(changed);
    }

    public override string ToString() => $"{GetType().Name} of {Owner ?? "somebody"}";
}

public static class ChangeCallbackExtensions
{
    /// <summary>A report as a listener of an event that says more than it needs to know: <c>OnSale += changed.With</c>.</summary>
    public static void IgnoreArgument<T>(this Action changed, T _) => changed();
}
