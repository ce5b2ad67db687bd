using Engine;

namespace Framework;

/// <summary>
/// Tells whether the player is typing into the text field that has this component. Unless the field may always be
/// edited, it looks like a plain label and is locked until <see cref="StartEditingThis"/> is called.
/// </summary>
public sealed class InputFieldEditingExtension : Component, ISelectHandler
{
    static readonly HashSet<InputFieldEditingExtension> currentlyEditiedInputFields = [];
    static readonly List<InputFieldEditingExtension> enabledFields = [];

    /// <summary>Whether the player may type into the field at any time.</summary>
    public bool allowEditingAlways;

    /// <summary>Whether the field's background is hidden while the field is locked.</summary>
    public bool hideBackgroundIfDisallowedEditing = true;

    /// <summary>Raised when the player starts or stops typing into any field that has this component.</summary>
    public static event Action? OnChangedEditingAnyInputField;

    /// <summary>Raised when the player starts or stops typing into this field.</summary>
    public event Action? OnChangedEditingThisInputField;

    /// <summary>Reports when the player starts or stops typing, for conditions.</summary>
    public static ChangeSource EditingChanges => new(
        static changed => OnChangedEditingAnyInputField += changed,
        static changed => OnChangedEditingAnyInputField -= changed);

    public static bool IsCurrentlyEditingAnyInputField => currentlyEditiedInputFields.Count > 0;

    public bool IsCurrentlyEditingThisInputField => currentlyEditiedInputFields.Contains(this);

    /// <summary>The unscaled time of the last frame in which the player was typing into this field.</summary>
    public double lastTimeEditingThisText { get; private set; }

    PaperTextField Field => (PaperTextField)Object;

    /// <summary>Returns the field whose scene object has a name, or null if there is none at present.</summary>
    public static InputFieldEditingExtension? Find(string name)
    {
        foreach (var field in enabledFields)
        {
            if (field.Object.Name == name) return field;
        }
        return null;
    }

    /// <summary>Unlocks the field and gives it the keyboard.</summary>
    public void StartEditingThis()
    {
        UpdateAllowEditing(true);
        Field.StartTyping();
    }

    /// <summary>Takes the keyboard from the field, keeps the text and locks the field again.</summary>
    public void StopEditingThis()
    {
        currentlyEditiedInputFields.Remove(this);
        Field.StopTyping();
        UpdateAllowEditing(allowEditingAlways);
        AnnounceChange();
    }

    /// <summary>Locks or unlocks the field, and shows its background accordingly.</summary>
    public void UpdateAllowEditing(bool allow)
    {
        Field.Interactable = allow;
        if (hideBackgroundIfDisallowedEditing) Field.ShowsBackground = allow;
    }

    protected override void OnEnabled()
    {
        enabledFields.Add(this);
        Field.OnStartTyping += OnStartedEditing;
        Field.OnEndTyping += OnFinishedEditing;
        UpdateAllowEditing(allowEditingAlways);
    }

    protected override void OnUpdate()
    {
        if (IsCurrentlyEditingThisInputField) lastTimeEditingThisText = Clock.UnscaledTime;
    }

    protected override void OnDisabled()
    {
        enabledFields.Remove(this);
        StopEditingThis();
        Field.OnStartTyping -= OnStartedEditing;
        Field.OnEndTyping -= OnFinishedEditing;
    }

    void ISelectHandler.OnSelect(PointerEvent? e) { }

    void ISelectHandler.OnDeselect(PointerEvent? e)
    {
        // The pointer may leave the field while the player types. A gamepad that moves on has finished.
        if (IsCurrentlyEditingThisInputField && !ControllerManager.IsUsingPointer) StopEditingThis();
    }

    void OnStartedEditing()
    {
        if (currentlyEditiedInputFields.Add(this)) AnnounceChange();
    }

    void OnFinishedEditing(string text)
    {
        if (!currentlyEditiedInputFields.Remove(this)) return;

        UpdateAllowEditing(allowEditingAlways);
        AnnounceChange();
    }

    void AnnounceChange()
    {
        OnChangedEditingAnyInputField.InvokeSafely(this);
        OnChangedEditingThisInputField.InvokeSafely(this);
    }
}
