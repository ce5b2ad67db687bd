using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that attaches components to objects of scenes, such as the hands of a clock, a person or a thing on the
/// wagon, or to the elements of screens.
/// </summary>
public sealed class ComponentSet : Asset
{
    /// <summary>The names of the objects. Each object with one of them gets components of its own.</summary>
    public required SceneReference[] objects;

    /// <summary>The name of an object around them, such as a place or a screen, or null for any.</summary>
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
        var sets = CMSManager.GetAtomsOfType<ComponentSet>().Where(set => set.Names(name)).ToArray();
        if (sets.Length == 0) return;

        target.Add(CreateHost(target, sets));
        target.Add(new MotionDetector());
    }

    /// <summary>
    /// Gives the elements of all screens the components that content has for their names. A text without a name gets
    /// that of its key.
    /// </summary>
    public static void AddToElements(UIObject screens)
    {
        foreach (var label in screens.GetAll<Label>()) NameByText(label);

        var sets = CMSManager.GetAtomsOfType<ComponentSet>().ToArray();
        var names = sets.SelectMany(static set => set.objects).Select(static reference => reference.Name).ToHashSet();
        foreach (var element in screens.GetAll<UIObject>().Where(element => names.Contains(element.Name)))
            element.Add(CreateHost(element, sets.Where(set => set.Names(element.Name))));
    }

    // The text in a button gets none, because the button has that name already.
    static void NameByText(Label label)
    {
        if (label is { Name: "", Text: LocalizedText text } && !IsWithin(label, text.Name)) label.Name = text.Name;
    }

    static ComponentHost CreateHost(SceneObject target, IEnumerable<ComponentSet> sets) =>
        new(() => sets.Where(set => set.Includes(target)).SelectMany(static set => set.components));

    bool Names(string name) => Array.Exists(objects, reference => reference.Name == name);

    bool Includes(SceneObject target) => within is null || IsWithin(target, within.Name);

    static bool IsWithin(SceneObject target, string name)
    {
        var ancestor = target.Parent;
        while (ancestor is not null && ancestor.Name != name) ancestor = ancestor.Parent;
        return ancestor is not null;
    }
}
