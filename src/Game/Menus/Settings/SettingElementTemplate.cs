using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the lines that content puts on a page of the settings screen. Each kind has another sort of control.
/// </summary>
public abstract class SettingElementTemplate : IComposesTextKeys, ICrossValidatable
{
    [Unique] public required SettingID setting;

    /// <summary>Whether a change is undone unless the player confirms it in time.</summary>
    public bool requireConfirmation;

    /// <summary>Whether the setting changes how the world is drawn, so that the player wants to see that.</summary>
    public bool changesWorld;

    IEnumerable<string> IComposesTextKeys.ComposedTextKeys => [$"{setting}_Name", $"{setting}_Line"];

    /// <summary>What the line needs its setting to be.</summary>
    protected abstract Type SettingType { get; }

    /// <summary>Creates the line, with the element on it that connects it to its setting.</summary>
    public abstract SettingRow CreateRow();

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        var settings = assets.Values.OfType<SettingsManager>().SelectMany(static manager => manager.behaviors);
        var behavior = settings.FirstOrDefault(pair => pair.Key == setting).Value;
        if (SettingType.IsInstanceOfType(behavior)) return;

        string problem = behavior is null
            ? "the SettingsManager has no such setting"
            : $"{behavior.GetType().Name} is no setting for a {GetType().Name}";
        throw new ContentError(problem, $".{nameof(setting)}");
    }

    /// <summary>Puts an element on its line.</summary>
    protected SettingRow Connect<T>(SettingRow row, SettingElement<T> element) where T : class
    {
        row.ChangesWorld = changesWorld;
        element.resetButton = row.ResetButton;
        row.Add(element);
        return row;
    }
}

/// <summary>A line with a switch, for a setting that is on or off.</summary>
public sealed class SettingToggleTemplate : SettingElementTemplate
{
    /// <summary>Whether the player is asked before the setting changes, and with which question.</summary>
    public bool hasConfirmDialogBeforeChange;
    public LocalizedString confirmMessage = "Setting_DefaultConfirmMessage";

    protected override Type SettingType => typeof(BaseSettingValue<bool>);

    public override SettingRow CreateRow()
    {
        var toggle = new PaperToggle { HitPadding = new(0, -6) }.ForPointerOnly();
        var stateOutput = new NameText { Colour = UIColours.SoftInk, FontSize = 28, WordWrap = false };
        var row = new SettingRow(setting, stateOutput, toggle) { SubmitVerb = Text.Key("Change") };
        row.Add(new NavigatableToggle { Toggle = toggle });
        return Connect(row, new SettingToggleElement
        {
            settingID = setting, toggle = toggle, stateOutput = stateOutput, requireConfirmation = requireConfirmation,
            hasConfirmDialogBeforeChange = hasConfirmDialogBeforeChange, confirmMessage = confirmMessage,
        });
    }
}

/// <summary>A line with arrows, for a setting that is one of several options.</summary>
public sealed class SettingEnumeratorTemplate : SettingElementTemplate
{
    /// <summary>Whether the last option is followed by the first.</summary>
    public bool loop;

    /// <summary>Whether every step applies its option at once, without a further button.</summary>
    public bool autoSubmitOnChange = true;

    protected override Type SettingType => typeof(ISettingsEnumerator);

    public override SettingRow CreateRow()
    {
        SettingEnumeratorElement element = null!;
        var picker = new ArrowPicker(direction => element.Move(direction));
        var confirmButton = SettingRow.CreateButton("confirm");
        element = new()
        {
            settingID = setting, currentValueOutput = picker, comfirmButton = confirmButton.Navigatable,
            loop = loop, autoSubmitOnChange = autoSubmitOnChange, requireConfirmation = requireConfirmation,
            onUserChangedSelectedValue = static () => UISounds.Play("sound_Slide"),
            onUserFailedToChangeSelectedValue = picker.Refuse,
        };

        var row = new SettingRow(setting, confirmButton, picker)
        {
            IsAdjustable = true, SubmitVerb = Text.Key("Settings_Apply"), CanSubmit = () => element.IsPending,
            OnSubmit = element.ApplyToSetting,
        };
        row.Add(new NavigatableMoveEventHandler { onValueChangedIntDirection = element.Move });
        return Connect(row, element);
    }
}

/// <summary>A line with the colour of a genre, which opens the editor for it.</summary>
public sealed class GenreColorTemplate : SettingElementTemplate
{
    protected override Type SettingType => typeof(ColorSettingValue);

    public override SettingRow CreateRow()
    {
        var genre = GenreUtility.All.First(genre => genre.ToSettingID() == setting);
        var element = new GenreColorElement { settingID = setting, _genre = genre };
        var icon = new GenreIcon(genre, size: 42) { IsHitTarget = false };
        var row = new SettingRow(setting, icon, new Image("kit/swatch")
        {
            Size = new(260, 56), IsHitTarget = false, Components = [new ImageColorValueSetter { genre = genre }],
        })
        {
            SubmitVerb = Text.Key("Change"), OnSubmit = element.Edit,
        };
        return Connect(row, element);
    }
}
