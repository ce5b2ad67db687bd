using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the windows that list all assets of one kind, and let the game show the texts of the chosen one.
/// </summary>
public abstract class LocaDebugAssetPanel<T> : DeveloperPanel where T : Asset
{
    readonly DropDown dropdown;
    T[] entries = [];

    protected LocaDebugAssetPanel(string title, string caption) : base(title)
    {
        dropdown = AddDropDown(caption, [], index => Apply(entries[index]));
        AddButtons(("Previous", Previous), ("Show", Refresh), ("Next", Next));
    }

    /// <summary>Chooses the next entry, or after the last one the first.</summary>
    public void Next() => dropdown.Step(1);

    /// <summary>Chooses the previous entry, or before the first one the last.</summary>
    public void Previous() => dropdown.Step(-1);

    /// <summary>Shows the texts of the chosen entry once more.</summary>
    public void Refresh()
    {
        if (dropdown.Value < entries.Length) Apply(entries[dropdown.Value]);
    }

    /// <summary>Fills the list in the order of the names, as the current language sorts them.</summary>
    protected void SetEntries(IEnumerable<T> found, Func<T, string> getName)
    {
        entries = [.. found.OrderBy(getName, LocalizationManager.NameOrder)];
        dropdown.Options = ToTexts(entries.Select(getName));
    }

    /// <summary>Lets the game show the texts of an asset.</summary>
    protected abstract void Apply(T entry);
}
