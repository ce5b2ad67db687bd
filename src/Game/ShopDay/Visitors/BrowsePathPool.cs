using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An object pool that lends each visitor a private copy of a path to the shelves, which the visitor bends to meet the
/// paths in and out. The pool outlasts scene changes.
/// </summary>
public static class BrowsePathPool
{
    const int MinIdlePaths = 5, MaxIdlePaths = 10;

    static readonly List<WalkPath> inactivePaths = [];
    static SceneObject? poolParent;

    static SceneObject PoolParent => poolParent ??= World.Add(new SceneObject("PathParent"));

    /// <summary>Makes the pool fill up when a shop day starts, and shrink when it ends.</summary>
    public static void Setup()
    {
        Location.OnLocationStarted -= CheckPoolTooLow;
        Location.OnLocationStarted += CheckPoolTooLow;
        Location.OnLocationStopped -= CheckPoolTooHigh;
        Location.OnLocationStopped += CheckPoolTooHigh;
    }

    /// <summary>Lends an active copy of a path, as a child of a parent. Fails unless a shop day is running.</summary>
    public static bool TryGet(WalkPath template, SceneObject parent, [NotNullWhen(true)] out WalkPath? copy)
    {
        copy = null;
        if (!Location.IsOnLocation) return false;

        if (inactivePaths.Count == 0) AddNewInstance();
        copy = inactivePaths[0];
        inactivePaths.RemoveAt(0);

        parent.Add(copy.Object, keepWorldTransform: true);
        copy.Copy(template);
        copy.Object.Active = true;
        return true;
    }

    /// <summary>Takes back a borrowed path. One that is missing or destroyed is ignored.</summary>
    public static void Return(WalkPath? copy)
    {
        if (!copy.Exists()) return;

        inactivePaths.Add(copy);
        PoolParent.Add(copy.Object).Active = false;
    }

    static void CheckPoolTooLow()
    {
        while (inactivePaths.Count < MinIdlePaths) AddNewInstance();
    }

    static void CheckPoolTooHigh()
    {
        while (inactivePaths.Count > MaxIdlePaths) Cards.Draw(inactivePaths).Object.Destroy();
    }

    static void AddNewInstance()
    {
        var path = new WalkPath();
        PoolParent.Add(new SceneObject("browse path") { Active = false, Components = [path] });
        inactivePaths.Add(path);
    }
}
