using Engine;
using Framework;

namespace Game;

/// <summary>
/// The editor for the colour of a genre. Every change shows at once, everywhere; the player keeps it or takes it back.
/// </summary>
public sealed class ColorSettingSliderManager : SetupableBehaviour
{
    public required ColorSettingSlider[] sliders;

    /// <summary>The images that have the edited colour.</summary>
    public required Image[] imageTargets;

    /// <summary>Shows the icon of the genre, which has the edited colour as well.</summary>
    public required Image genreOutput;

    public Action? onBeganEditingGenre, onStoppedEditingGenre;

    readonly ScriptableToggle openToggle = CMSManager.Get<ScriptableToggle>("toggle_ColorSettingManager Open Closed");

    SettingID? _current;
    ColorSettingValue? _colorSettingValue;
    Colour currentValue;                        // before the player changed it

    public static ColorSettingSliderManager? Instance { get; private set; }

    /// <summary>The genre whose colour is edited, or <c>None</c>.</summary>
    public Genre Genre => _current is { } setting ? setting - SettingID.CrimeColor + Genre.Crime : Genre.None;

    /// <summary>Opens the editor for a genre. <c>None</c> closes it.</summary>
    public void EditGenreColor(Genre genre)
    {
        if (genre is Genre.None)
        {
            Hide();
            return;
        }

        EditColor(genre.ToSettingID());
    }

    /// <summary>Opens the editor for a colour, in place of the one that it may be open for.</summary>
    public void EditColor(SettingID settingID)
    {
        if (_current == settingID || settingID.GetBehavior<ColorSettingValue>() is not { } setting) return;

        _current?.Unsubscribe(Action);
        _current = settingID;
        _colorSettingValue = setting;
        currentValue = setting.Value;
        settingID.Subscribe(Action);
        Object.Active = true;
        openToggle.SetState(true);
        Action();
        onBeganEditingGenre?.Invoke();
    }

    /// <summary>Sets one channel of the edited colour.</summary>
    public void Set(ColorSettingValue.Channel channel, float value) => _colorSettingValue?.Set(channel, value);

    /// <summary>Closes the editor and keeps the colour.</summary>
    public void Apply() => Hide();

    /// <summary>Closes the editor and brings the former colour back.</summary>
    public void Cancel()
    {
        _colorSettingValue?.Value = currentValue;
        Hide();
    }

    /// <summary>Gives the genre its default colour. The editor stays open.</summary>
    public void Reset()
    {
        if (_current is { } setting) SettingsManager.Instance!.TryReset(setting);
    }

    public void Hide()
    {
        _current?.Unsubscribe(Action);
        _current = null;
        _colorSettingValue = null;
        Object.Active = false;
        openToggle.SetState(false);
        onStoppedEditingGenre?.Invoke();
    }

    protected override void Setup() => Instance = this;

    protected override void Dispose()
    {
        if (Instance == this) Instance = null;
    }

    /// <summary>Shows the edited colour after every change.</summary>
    void Action()
    {
        foreach (var slider in sliders) slider.Apply(_colorSettingValue!);
        foreach (var image in imageTargets) image.Colour = _colorSettingValue!.Value;
        genreOutput.Picture = Genre.ToSprite();
    }
}
