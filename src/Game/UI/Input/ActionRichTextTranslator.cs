using Engine;
using static Game.InputActionIds;

namespace Game;

/// <summary>
/// Replaces action tokens in texts, such as "!UISubmit", with the glyphs of the buttons bound to that action on the
/// current input device.
/// </summary>
public static class ActionRichTextTranslator
{
    const string SheetName = "Buttons";
    const float GlyphHeight = 1.7f;         // relative to the font size

    static InlinePicture[] glyphs = [];     // of all devices

    /// <summary>
    /// Returns the token that stands for an input action's button glyph in a text: "!" and the action's name.
    /// </summary>
    public static string GetActionName(int action) => "!" + InputPlayer.Instance![action].Name;

    /// <summary>
    /// Returns the token for the button that moves an axis in one direction, such as "!-ViewX" for the one to the left.
    /// </summary>
    public static string GetDirectionName(int axis, bool isNegative) =>
        $"!{(isNegative ? '-' : '+')}{InputPlayer.Instance![axis].Name}";

    /// <summary>
    /// Rebuilds the token-to-glyph replacements and refreshes all labels. Call when the device, the language or the
    /// bindings change.
    /// </summary>
    public static void UpdateReplacementPairs()
    {
        if (!LocalizationManager.IsSetup) return;       // called again when the first language has loaded

        var actions = InputPlayer.Instance!.Actions;
        glyphs = [.. actions.SelectMany(static action => action.Bindings).Select(GetGlyph).Distinct()];
        InlinePicture.Register(SheetName, glyphs);

        LocalizationManager.ButtonGlyphPairs =
        [
            .. from action in actions
               orderby action.Name.Length descending            // "!ScrollRightAlt" before "!ScrollRight"
               from pair in GetPairs(action)
               select pair,
        ];
        Label.RefreshAll();
    }

    /// <summary>
    /// Rasterizes the button glyphs of all devices in advance, so that switching devices causes no stutter.
    /// </summary>
    public static Task Prepare() =>
        PicturePreloader.Preload(new Label(Text.Plain(string.Concat(glyphs.Select(GetSpriteTag)))));

    static StaticReplacementPair[] GetPairs(InputAction action) =>
    [
        new(GetActionName(action.Id), GetRichText(action, action.Bindings)),
        .. from isNegative in (bool[])[false, true]
           let bindings = action.Bindings.FindAll(binding => binding.IsNegative == isNegative || IsStick(binding))
           select new StaticReplacementPair(
               GetDirectionName(action.Id, isNegative), GetRichText(action, bindings)),
    ];

    static string GetRichText(InputAction action, List<Binding> bindings)
    {
        // RightStick and LeftClick name a device, so they show its glyph whichever device is current.
        bool showsGamepad = action.Id is RightStick || ControllerManager.IsGamePad && action.Id is not LeftClick;
        var buttons = from binding in bindings
                      let isOnGamepad = binding.Map.Controller is ControllerKind.Joystick
                      where binding.Map.Layout == InputPlayer.DefaultLayout && isOnGamepad == showsGamepad
                      select GetSpriteTag(GetGlyph(binding));
        return string.Join("Gamepad_Instruction_Joiner".Localize(), buttons.Distinct());
    }

    /// <summary>Returns whether a binding is a stick, which moves its axis in both directions.</summary>
    static bool IsStick(Binding binding) =>
        binding.Map.Controller is ControllerKind.Joystick
        && (GamepadElement)binding.Element <= GamepadElement.RightStickY;

    static string GetSpriteTag(InlinePicture picture) =>
        $"<sprite=\"{SheetName}\" index={Array.IndexOf(glyphs, picture)}>";

    static InlinePicture GetGlyph(Binding binding) => binding.Map.Controller switch
    {
        ControllerKind.Keyboard => GetGlyph((Key)binding.Element, binding.ElementName),
        ControllerKind.Mouse => CreateRoundGlyph((PointerButton)binding.Element switch
        {
            PointerButton.Left => "icons/mouse-left",
            PointerButton.Right => "icons/mouse-right",
            PointerButton.Middle => "icons/mouse-wheel",
            _ => "icons/mouse",
        }),
        _ => CreateRoundGlyph((GamepadElement)binding.Element switch
        {
            GamepadElement.South => "icons/pad-south",
            GamepadElement.East => "icons/pad-east",
            GamepadElement.West => "icons/pad-west",
            GamepadElement.North => "icons/pad-north",
            GamepadElement.LeftShoulder => "icons/pad-shoulder-left",
            GamepadElement.RightShoulder => "icons/pad-shoulder-right",
            GamepadElement.LeftTrigger => "icons/pad-trigger-left",
            GamepadElement.RightTrigger => "icons/pad-trigger-right",
            GamepadElement.Back => "icons/pad-back",
            GamepadElement.Start => "icons/pad-start",
            GamepadElement.LeftStickButton => "icons/pad-stick-left-press",
            GamepadElement.RightStickButton => "icons/pad-stick-right-press",
            GamepadElement.LeftStick or GamepadElement.LeftStickX or GamepadElement.LeftStickY =>
                "icons/pad-stick-left",
            GamepadElement.RightStick or GamepadElement.RightStickX or GamepadElement.RightStickY =>
                "icons/pad-stick-right",
            _ => "icons/pad-dpad",
        }),
    };

    /// <summary>Returns the glyph of a keyboard key: an arrow, or a key cap with the key's localized name.</summary>
    /// <param name="name">The caption for keys without a localized name.</param>
    static InlinePicture GetGlyph(Key key, string name) => key switch
    {
        Key.Left => new("icons/key-left", Height: GlyphHeight),
        Key.Right => new("icons/key-right", Height: GlyphHeight),
        Key.Up => new("icons/key-up", Height: GlyphHeight),
        Key.Down => new("icons/key-down", Height: GlyphHeight),
        _ => new("icons/key-blank", $"Key_{key}".TryLocalize(out string text) ? text : name, Height: GlyphHeight),
    };

    static InlinePicture CreateRoundGlyph(Picture picture) =>
        new(picture, Background: "kit/roundel", Height: GlyphHeight);
}
