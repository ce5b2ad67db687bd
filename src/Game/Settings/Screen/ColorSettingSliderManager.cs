using Engine;

namespace Game;

/// <summary>
/// The editor for the colour of a genre. Every change shows at once, everywhere; the player keeps it or takes it back.
/// </summary>
public sealed class ColorSettingSliderManager : SetupableBehaviour
{
    public required ColorSettingSlider[] sliders;

    /// <summary>The images that have the edited colour.</summary>
    public required Image[] imageTargets;

    /// <summary>Shows the icon of the genre.</summary>
    public required Image genreOutput;

    /// <summary>On while the editor is open.</summary>
    public readonly ScriptableToggle colorSettingManagerOpenClosed =
        CMSManager.Get<ScriptableToggle>("toggle_ColourEditor");

    public Action? onBeganEditingGenre, onStoppedEditingGenre;

    SettingID? editedID;
    ColorSettingValue? editedSetting;
    Colour formerColour;                        // before the player changed it

    public static ColorSettingSliderManager? Instance { get; private set; }

    /// <summary>The genre whose colour is edited, or <c>None</c>.</summary>
    public Genre Genre => editedID is { } setting ? setting - SettingID.CrimeColor + Genre.Crime : Genre.None;

    /// <summary>Opens the editor for a genre. <c>None</c> closes it.</summary>
    public void EditGenreColor(Genre genre)
    {
        if (genre is Genre.None)
        {
            Hide();
            return;
        }

        genreOutput.Picture = genre.ToSprite();
        EditColor(genre.ToSettingID());
    }

    /// <summary>Opens the editor for a colour, in place of the one that it may be open for.</summary>
    public void EditColor(SettingID settingID)
    {
        if (editedID == settingID || settingID.GetBehavior<ColorSettingValue>() is not { } setting) return;

        editedID?.Unsubscribe(ShowColour);
        colorSettingManagerOpenClosed.SetState(true);
        editedID = settingID;
        editedSetting = setting;
        formerColour = setting.Value;
        settingID.Subscribe(ShowColour);
        Object.Active = true;
        ShowColour();
        onBeganEditingGenre?.Invoke();
    }

    /// <summary>Sets one channel of the edited colour.</summary>
    public void Set(ColorSettingValue.Channel channel, float value) => editedSetting?.Set(channel, value);

    /// <summary>Closes the editor and keeps the colour.</summary>
    public void Apply() => Hide();

    /// <summary>Closes the editor and brings the former colour back.</summary>
    public void Cancel()
    {
        editedSetting?.Value = formerColour;
        Hide();
    }

    /// <summary>Gives the genre its default colour. The editor stays open.</summary>
    public void Reset()
    {
        if (editedID is { } setting) SettingsManager.Instance!.TryReset(setting);
    }

    public void Hide()
    {
        editedID?.Unsubscribe(ShowColour);
        editedID = null;
        editedSetting = null;
        Object.Active = false;
        colorSettingManagerOpenClosed.SetState(false);
        onStoppedEditingGenre?.Invoke();
    }

    protected override void Setup() => Instance = this;

    protected override void Dispose()
    {
        if (Instance == this) Instance = null;
    }

    /// <summary>Shows the edited colour after every change.</summary>
    void ShowColour()
    {
        foreach (var slider in sliders) slider.Apply(editedSetting!);
        foreach (var image in imageTargets) image.Colour = editedSetting!.Value;
    }
}
