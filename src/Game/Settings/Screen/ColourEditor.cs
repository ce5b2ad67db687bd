/*
 * Builds the card with a swatch, three channel sliders and three buttons, and leaves the editing
 * to a ColorSettingSliderManager. A moved slider sets its channel through the manager, whose
 * listener on the setting then repaints the swatch and realigns the sliders. The manager also
 * opens and closes the card, so other code starts an edit there and uses this class only to cancel
 * one.
 */
using Engine;
using static Game.ColorSettingValue;

namespace Game;

/// <summary>The card on which the player mixes the colour of a genre. It covers the note beside the settings.</summary>
sealed class ColourEditor : Panel
{
    const float LabelWidth = 150;
    /// <summary>
    /// A channel runs from 0 to 1, so 0.02 crosses it in 50 steps.
    /// </summary>
    const float SliderStep = 0.02f;

    readonly NameText genreLabel = new() { FontSize = 28, WordWrap = false };
    readonly Image icon = new() { Size = new(42, 42), IsHitTarget = false };
    readonly Image swatch = new("kit/swatch") { Height = 112, IsHitTarget = false };
    readonly ColorSettingSliderManager manager;

    public ColourEditor() : base("ColourEditor")
    {
        Kind = PanelKind.Card;
        // The card starts closed; EditColor in the manager switches it on, and Hide switches it
        // off.
        Active = false;
        swatch.Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Centre, Spacing = 14,
            Children = [new Image("kit/roundel") { Size = new(60, 60), Children = [icon] }, new Tag(genreLabel)],
        });

        var hue = CreateSlider("Settings_Hue", Channel.H);
        hue.Navigatable.selectOnEnable = true;
        ListRow[] sliders =
            [hue, CreateSlider("Settings_Saturation", Channel.S), CreateSlider("Settings_Brightness", Channel.V)];
        // The rows must exist by now, because the manager takes the ColorSettingSlider out of
        // each.
        manager = new()
        {
            sliders = [.. sliders.Select(static row => row.Get<ColorSettingSlider>()!)],
            imageTargets = [swatch], genreOutput = icon, onBeganEditingGenre = OnOpened,
        };

        Add(manager);
        Add(new NavigatableGroup { resetLastOnDisable = true });
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(32, 32), Spacing = 12,
            Children =
            [
                swatch, .. sliders,
                new TextButton(Text.Key("Settings_Keep_Colour")) { Icon = "confirm", OnSubmit = manager.Apply },
                new TextButton(Text.Key("Settings_Reset")) { Icon = "reset", OnSubmit = manager.Reset },
                new TextButton(Text.Key("Cancel")) { Icon = "close", OnSubmit = manager.Cancel },
            ],
        });
    }

    /// <summary>Closes the editor, if it is open, and brings the former colour back.</summary>
    public bool TryCancel()
    {
        if (!Active) return false;

        // Cancel ends in Hide, which makes the card inactive, so a second call returns false.
        manager.Cancel();
        return true;
    }

    static ListRow CreateSlider(string name, Channel channel)
    {
        var label = new NameText(Text.Key(name))
        {
            Width = LabelWidth, FontSize = 28, MinFontSize = 24, WordWrap = false,
        };
        var slider = new PaperSlider { Grow = 1 }.ForPointerOnly();
        var navigatableSlider = new NavigatableSlider
        {
            Slider = slider, snap = true, baseStepSize = SliderStep, goFasterWhileHolding = true,
        };
        var row = new ListRow(label, slider) { Name = name, Height = 84 };
        // SettingsLegend reads this flag to show its "Change" entry while the row has the focus.
        row.Navigatable.consumesHorizontalMoves = true;
        row.Navigatable.onSubmit.Active = false;
        row.Add(navigatableSlider);
        row.Add(new ColorSettingSlider(channel) { _slider = navigatableSlider });
        return row;
    }

    void OnOpened()
    {
        // The manager sets the edited setting before it calls this, so Genre is already the new
        // one, also when the editor switches genre while open.
        genreLabel.Text = Text.Key(manager.Genre.ToSpriteKey());
        UISounds.Play("sound_Popup");
    }
}
