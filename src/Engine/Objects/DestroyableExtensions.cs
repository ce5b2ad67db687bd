using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Something that can be destroyed while others still refer to it.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}

public static class DestroyableExtensions
{
    public static bool Exists([NotNullWhen(true)] this IDestroyable? it) => it is { IsDestroyed: false };

    extension<T>(T? it) where T : class, IDestroyable
    {
        /// <summary>The thing itself, or nothing when it was destroyed: <c>target.Alive?.Wave()</c>.</summary>
        public T? Alive => it is { IsDestroyed: false } ? it : null;
    }
}
