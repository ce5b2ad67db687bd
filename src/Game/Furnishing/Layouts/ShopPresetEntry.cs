using Engine;
using Framework;

namespace Game;

/// <summary>
/// The card of one layout on the furnishing screen: its name, its paints, and buttons to set it up, save over it,
/// rename it and delete it.
/// </summary>
sealed class ShopPresetEntry : Panel
{
    const int MaxNameLength = 24;
    const float ButtonSize = 64;

    readonly PresetEntryListViewer parent;
    readonly InputFieldEditingExtension editing = new();
    readonly OptionList options = new();         // names, or the answers to a question
    readonly PaperTextField entryNameOutput = new(name: "Name")
    {
        Anchor = Anchors.TopLeft, Offset = new(10, -8), Size = new(308, 56), Padding = new(14, 4),
        MaxLength = MaxNameLength, Editor = { FontSize = 26 },
    };
    readonly NameText nameLabel = new()
    {
        Anchor = Anchors.TopLeft, Offset = new(24, -16), Size = new(190, 40), Align = Anchors.Left,
        FontSize = 27, MinFontSize = 18, WordWrap = false,
    };
    readonly Image[] colorTargets = [CreatePaint(), CreatePaint(), CreatePaint()];
    readonly RoundButton loadButton, renameButton;

    SaveablePreset? _myPreset;

    public ShopPresetEntry(PresetEntryListViewer parent) : base("Layout")
    {
        this.parent = parent;
        Kind = PanelKind.Card;
        Size = new(328, 172);

        loadButton = CreateButton("confirm", "Layouts_Set_Up", Load);
        renameButton = CreateButton("rename", "Rename", AskForName);
        Add(options);
        Add(nameLabel);
        Add(new Row
        {
            Anchor = Anchors.TopRight, Offset = new(-16, -22), Spacing = 4,
            Children = [.. colorTargets.Select(static paint => paint.Parent!).Cast<UIObject>()],
        });
        Add(entryNameOutput);
        Add(new Row
        {
            Anchor = Anchors.Bottom, Offset = new(0, 18), Spacing = 12,
            Children =
            [
                loadButton,
                CreateButton("save", "Layouts_Save_Over", Save),
                renameButton,
                CreateButton("delete", "Delete", AskToDelete),
            ],
        });

        entryNameOutput.Add(editing);
        entryNameOutput.Add(new InputFieldGamepadExtension());
        entryNameOutput.OnEndTyping = _ => Rename();
        var fieldFocus = entryNameOutput.Navigatable;
        fieldFocus.navigatableConditional = () => editing.IsCurrentlyEditingThisInputField;
        fieldFocus.onCancel = new(editing.StopEditingThis);
        fieldFocus.cancelBehavior = null;           // the rename button gets the focus back
        editing.OnChangedEditingThisInputField += ShowNameOrField;
    }

    /// <summary>Shows a layout.</summary>
    public void ApplyToThis(SaveablePreset preset)
    {
        _myPreset = preset;
        entryNameOutput.Value = preset.name;
        nameLabel.Text = Text.Verbatim(preset.name);
        ShowNameOrField();

        foreach (var (i, paint) in colorTargets.Index())
        {
            bool isTracked = i < preset.trackedColors.Count;
            paint.Parent!.Active = isTracked;
            if (isTracked) paint.Colour = preset.trackedColors[i] with { A = 1 };
        }
    }

    public void Focus() => loadButton.Navigatable.SetSelectedIfNoMouse();

    static Image CreatePaint()
    {
        var paint = new Image("kit/dot") { Size = new(24), IsHitTarget = false };
        _ = new Image("kit/dot") { Size = new(30), Colour = UIColours.Ink, IsHitTarget = false, Children = [paint] };
        return paint;
    }

    static RoundButton CreateButton(string icon, string verb, Action submit) => new(icon)
    {
        Size = new(ButtonSize), OnSubmit = submit,
        Navigatable = { InteractionInfo = new() { SubmitVerb = Text.Key(verb) }, ignoresRepeatedSubmit = true },
        Components = [new Tooltip(new TextTooltip(Text.Key(verb), Text.None))],
    };

    void Load() => _myPreset?.LoadThisToCurrent();

    void Save()
    {
        if (_myPreset is null) return;

        _myPreset.UpdateFromCurrent();
        ApplyToThis(_myPreset);
    }

    void AskForName()
    {
        bool hasScreenKeyboard = InputFieldGamepadExtension.InputFieldHandler.SupportsRequestInput;
        if (!ControllerManager.IsGamePad || hasScreenKeyboard) StartTyping();
        else if (_myPreset is not null) OfferNames(_myPreset);
    }

    void OfferNames(SaveablePreset preset)
    {
        string[] names = ShopPresetManager.Instance.SuggestNames(preset);
        options.Open([.. names.Select(Text.Verbatim)], Array.IndexOf(names, preset.name), Choose);

        void Choose(int option)
        {
            entryNameOutput.Value = names[option];
            Rename();
        }
    }

    void StartTyping()
    {
        entryNameOutput.Navigatable.SetSelectedIfNoMouse();
        editing.StartEditingThis();
    }

    void Rename()
    {
        if (_myPreset is null) return;

        _myPreset.name = entryNameOutput.Value;
        nameLabel.Text = Text.Verbatim(_myPreset.name);
        renameButton.Navigatable.SetSelectedIfNoMouse();
    }

    /// <summary>Asks before the layout is deleted, because nothing brings it back.</summary>
    void AskToDelete()
    {
        Text[] answers = [Text.Key("Cancel"), Text.Key("Delete")];
        options.Open(answers, selected: 0, answer =>
        {
            if (answer == 1) Delete();
        });
    }

    void Delete()
    {
        _myPreset?.DeleteThis();
        _myPreset = null;
        parent.Release(this);
    }

    void ShowNameOrField()
    {
        bool isEditing = editing.IsCurrentlyEditingThisInputField;
        nameLabel.Active = !isEditing;
        entryNameOutput.Editor.Alpha = isEditing ? 1 : 0;
    }
}
