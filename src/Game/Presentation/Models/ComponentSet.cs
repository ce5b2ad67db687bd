using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that attaches components to objects of scenes, such as the hands of a clock, a person or a thing on the wagon.
/// </summary>
public sealed class ComponentSet : Asset
{
    /// <summary>The names of the objects. Each object with one of them gets components of its own.</summary>
    public required SceneReference[] objects;

    /// <summary>The name of an object around them, such as a place, or null for any.</summary>
    public SceneReference? within;

    /// <summary>The components, in the order in which they are attached.</summary>
    public required ComponentTemplate[] components;

    /// <summary>
    /// Gives an object the name by which content refers to it, and the components that content has for that name. They
    /// are attached when the object enters the world.
    /// </summary>
    public static void AddTo(SceneObject target, string name)
    {
        target.Name = name;
        var sets = CMSManager.GetAtomsOfType<ComponentSet>()
            .Where(set => Array.Exists(set.objects, reference => reference.Name == name))
            .ToArray();
        if (sets.Length == 0) return;

        target.Add(new ComponentHost(() => sets.Where(set => set.Includes(target)).SelectMany(set => set.components)));
        target.Add(new MotionDetector());
    }

    bool Includes(SceneObject target)
    {
        if (within is null) return true;

        var ancestor = target.Parent;
        while (ancestor is not null && ancestor.Name != within.Name) ancestor = ancestor.Parent;
        return ancestor is not null;
    }
}
