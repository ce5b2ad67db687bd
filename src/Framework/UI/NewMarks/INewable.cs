using Engine;

namespace Framework;

/// <summary>Something that carries a "new" mark from when the player receives it until they have seen it.</summary>
public interface IGenericNewable
{
    /// <summary>Called when the thing's mark has been set or cleared.</summary>
    Action? onNewnessChanged { get; set; }
}

/// <summary>An asset whose "new" mark is kept in the <see cref="Newable{T}"/> store of its class.</summary>
public interface INewable<T> : IGenericNewable where T : Asset, INewable<T>
{
    /// <summary>Marks the asset as new.</summary>
    void Add() => Newable<T>.Instance.Add((T)this);

    /// <summary>Clears the asset's "new" mark.</summary>
    void Remove() => Newable<T>.Instance.Remove((T)this);

    bool IsNew() => Newable<T>.Instance.IsNew((T)this);
}
