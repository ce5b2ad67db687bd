using Engine;

namespace Framework;

/// <summary>
/// Names a control, or a group of them, that can have the focus. Content writes the name of its object.
/// </summary>
public sealed class NavigatableReference
{
    readonly string name = "";
    readonly NavigatableBase? navigatable;

    public NavigatableReference(NavigatableBase navigatable) => this.navigatable = navigatable;

    NavigatableReference(string name) => this.name = name;

    public static implicit operator NavigatableReference(string name) => new(name);

    /// <summary>Returns the control or group, or null while there is none of that name.</summary>
    public NavigatableBase? Find()
    {
        if (navigatable is not null) return navigatable.Alive;

        foreach (var element in NavigatableBase.CurrentlyAvailable)
        {
            if (element.Object.Name == name) return element;
        }

        foreach (var group in NavigatableBase.CurrentlyAvailableGroups)
        {
            if (group.Object.Name == name) return group;
        }

        return null;
    }
}
