using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Finds the scene object that a piece of a scripted sequence moves, or moves something to.</summary>
public interface ITransformProvider
{
    bool TryGetTransform([NotNullWhen(true)] out SceneObject? found);
}

/// <summary>Supplies a given scene object to a scripted sequence, for as long as the object exists.</summary>
public sealed class ProvideTransformByReference : ITransformProvider
{
    public SceneObject? transform { get; init; }

    public bool TryGetTransform([NotNullWhen(true)] out SceneObject? found)
    {
        found = transform.Alive;
        return found is not null;
    }
}

/// <summary>Supplies the first active scene object of a given name to a scripted sequence.</summary>
public sealed class ProvideTransformByName : ITransformProvider
{
    public SceneReference transformName = "";

    SceneObject? cached;

    public bool TryGetTransform([NotNullWhen(true)] out SceneObject? found)
    {
        cached = cached.Alive ?? World.Find(transformName.Name, activeOnly: true);
        found = cached;
        return found is not null;
    }
}
