using Engine;
using Framework;

namespace Game;

/// <summary>
/// Fills the drop-down of its object with the premade saves, and starts the one that is chosen. For recordings, which
/// need the same run again and again. The main menu has it.
/// </summary>
public sealed class RecordingSaves : Component
{
    readonly List<TemplateSave> _availableSaves = [];

    DropDown Dropdown => (DropDown)Object;

    /// <summary>
    /// Returns a drop-down for the main menu with the premade saves, which shows while the debug menu is unlocked.
    /// </summary>
    public static DropDown CreateDropDown()
    {
        var saves = new RecordingSaves();
        var dropDown = new DropDown(nameof(RecordingSaves))
        {
            Anchor = Anchors.TopRight, Offset = new(-32, -32), Width = 480,
            Components = [saves, new ConditionalCanvas((Condition)new DebugUIUnlocked())],
        };
        saves.SetDropdownValues();
        return dropDown;
    }

    /// <summary>Returns the folder in which recordings keep saves of their own.</summary>
    public static string GetSavePath() => Path.Combine(DataFolder.Path, nameof(RecordingSaves));

    /// <summary>Lists the premade saves in the drop-down, below a heading.</summary>
    public void SetDropdownValues()
    {
        var templates = TemplateSave.GetDebugSaves();
        if (templates.Count == 0)
        {
            Dropdown.Options = [Text.Verbatim("No saves found.")];
            return;
        }

        _availableSaves.Clear();
        _availableSaves.AddRange(templates.Where(static template => template.HasSave));
        var names = _availableSaves.Select(static template => Text.Verbatim(template.name));
        Dropdown.Options = [Text.Verbatim("Premade Saves"), .. names];
    }

    /// <summary>Starts the premade save that the drop-down shows.</summary>
    public void LoadSelectedSave() => OnValueChanged(Dropdown.Value);

    /// <summary>Starts a premade save by its place in the drop-down, where 0 is the heading.</summary>
    public void OnValueChanged(int index)
    {
        if (index > 0 && index <= _availableSaves.Count) GameResetter.LoadFromTemplate(_availableSaves[index - 1]);
    }

    protected override void OnCreated() => Dropdown.OnChanged = OnValueChanged;
}
