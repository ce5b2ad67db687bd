using Engine;
using Framework;
using static Game.ColorSettingValue;

namespace Game;

/// <summary>The card on which the player mixes the colour of a genre. It covers the note beside the settings.</summary>
sealed class ColourEditor : Panel
{
    const float LabelWidth = 150;
    const float SliderStep = 0.02f;

    readonly NameText genreLabel = new() { FontSize = 28, WordWrap = false };
    readonly Image icon = new() { Size = new(42, 42), IsHitTarget = false };
    readonly Image swatch = new("kit/swatch") { Height = 112, IsHitTarget = false };
    readonly ColorSettingSliderManager manager;

    public ColourEditor() : base("ColourEditor")
    {
        Kind = PanelKind.Card;
        Active = false;
        swatch.Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Centre, Spacing = 14,
            Children = [new Image("kit/roundel") { Size = new(60, 60), Children = [icon] }, new Tag(genreLabel)],
        });

        var hue = CreateSlider("Settings_Hue", Channel.H, new() { Scale = "kit/slider-hues" });
        hue.Navigatable.selectOnEnable = true;
        ListRow[] sliders =
        [
            hue, CreateSlider("Settings_Saturation", Channel.S, new()),
            CreateSlider("Settings_Brightness", Channel.V, new()),
        ];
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
                CreateButton("Settings_Keep_Colour", "confirm", manager.Apply),
                CreateButton("Settings_Reset", "reset", manager.Reset),
                CreateButton("Cancel", "close", manager.Cancel),
            ],
        });
    }

    /// <summary>Closes the editor, if it is open, and brings the former colour back.</summary>
    public bool TryCancel()
    {
        if (!Active) return false;

        manager.Cancel();
        return true;
    }

    static TextButton CreateButton(string text, string icon, Action onSubmit) => new(Text.Key(text))
    {
        Icon = icon, OnSubmit = onSubmit, Navigatable = { InteractionInfo = new() },
    };

    static ListRow CreateSlider(string name, Channel channel, PaperSlider slider)
    {
        var label = new NameText(Text.Key(name))
        {
            Width = LabelWidth, FontSize = 28, MinFontSize = 24, WordWrap = false,
        };
        slider.Grow = 1;
        slider.ForPointerOnly();
        var navigatableSlider = new NavigatableSlider
        {
            Slider = slider, snap = true, baseStepSize = SliderStep, goFasterWhileHolding = true,
        };
        var row = new ListRow(label, slider) { Name = name, Height = 84 };
        row.Navigatable.consumesHorizontalMoves = true;
        row.Navigatable.onSubmit.Active = false;
        row.Navigatable.InteractionInfo = new() { SubmitVerb = Text.None };
        row.Add(navigatableSlider);
        row.Add(new ColorSettingSlider(channel) { _slider = navigatableSlider });
        return row;
    }

    void OnOpened()
    {
        genreLabel.Text = Text.Key(manager.Genre.ToSpriteKey());
        UISounds.Play("sound_Popup");
    }
}
