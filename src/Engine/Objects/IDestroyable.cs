using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>An object that can be destroyed while other code still holds references to it.</summary>
public interface IDestroyable
{
    bool IsDestroyed { get; }
}

/// <summary>Extension members that treat a destroyed object like a null reference.</summary>
public static class DestroyableExtensions
{
    /// <summary>Returns whether an object is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this IDestroyable? target) => target is { IsDestroyed: false };

    extension<T>(T? target) where T : class, IDestroyable
    {
        /// <summary>The object itself, or null if it has been destroyed: <c>target.Alive?.Wave()</c>.</summary>
        public T? Alive => target is { IsDestroyed: false } ? target : null;
    }
}
