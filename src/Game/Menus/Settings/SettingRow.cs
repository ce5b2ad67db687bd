using Engine;
using Framework;

namespace Game;

/// <summary>
/// A line of the settings screen: what the setting is called, a few words about it, and on the right its control. The
/// line has the focus as a whole, so keys and gamepad need not look for the control.
/// </summary>
public sealed class SettingRow : ListRow
{
    const float RowHeight = 100, ButtonSize = 64;

    readonly RoundButton resetButton = CreateButton("reset");

    /// <param name="controls">What shows and changes the value, from left to right.</param>
    public SettingRow(SettingID setting, params UIObject[] controls)
    {
        Name = $"{setting}";
        Height = RowHeight;
        Setting = setting;
        Title = Text.Key($"{setting}_Name");
        Content.Add(new Column
        {
            Grow = 1, Align = Anchors.StretchHorizontal,
            Children =
            [
                CreateLabel(new NameText(Title), largeSize: 36),
                CreateLabel(new SmallText(Text.Key($"{setting}_Line")), largeSize: 30),
            ],
        });
        Content.Add(new UIObject { Size = new(ButtonSize), Children = [resetButton] });        // whether it shows or not
        foreach (var control in controls) Content.Add(control);

        this.Navigatable.onVariableAction.onTriggered = () => ResetButton.HandleSubmitInput(ignoreMouse: true);
        Add(new ActionUpdater(this));
    }

    public SettingID Setting { get; }

    /// <summary>The name of the setting.</summary>
    public Text Title { get; }

    /// <inheritdoc cref="SettingElementTemplate.changesWorld"/>
    public bool ChangesWorld { get; set; }

    /// <summary>The button that brings the default back.</summary>
    public NavigatableElement ResetButton => resetButton.Navigatable;

    /// <summary>What a click or the submit button does to the setting. Without a verb they do nothing.</summary>
    public Text SubmitVerb { get; init; } = Text.None;

    /// <summary>Whether there is anything to submit now.</summary>
    public Func<bool> CanSubmit { get; init; } = static () => true;

    /// <summary>Whether left and right change the setting.</summary>
    public bool IsAdjustable
    {
        get => this.Navigatable.consumesHorizontalMoves;
        init => this.Navigatable.consumesHorizontalMoves = value;
    }

    /// <summary>Creates a round button for a line, as large as a finger needs.</summary>
    public static RoundButton CreateButton(string icon) =>
        new RoundButton(icon) { Size = new(ButtonSize) }.ForPointerOnly();

    /// <param name="largeSize">The font size in the large UI.</param>
    static Label CreateLabel(Label label, float largeSize)
    {
        label.MinFontSize = 24;
        label.WordWrap = false;
        label.LargeFontSize = largeSize;
        return label;
    }

    /// <summary>Says what the buttons do to the setting now, and tells the legend.</summary>
    sealed class ActionUpdater(SettingRow row) : Component
    {
        (bool CanSubmit, bool CanReset)? shown;

        protected override void OnUpdate()
        {
            bool canSubmit = row.SubmitVerb != Text.None && row.CanSubmit();
            bool isChoosing = canSubmit && row.IsAdjustable;
            bool canReset = row.resetButton.Active && !isChoosing;
            if (shown == (canSubmit, canReset)) return;

            shown = (canSubmit, canReset);
            row.Navigatable.onSubmit.Active = canSubmit;
            row.Navigatable.onVariableAction.Active = canReset;
            row.Navigatable.InteractionInfo = new()
            {
                SubmitVerb = canSubmit ? row.SubmitVerb : Text.None,
                CancelVerb = Text.None,
                VariableActionVerb = canReset ? Text.Key("Settings_Reset") : Text.None,
            };
        }
    }
}
