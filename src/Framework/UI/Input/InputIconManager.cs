using Engine;

namespace Framework;

/// <summary>
/// The sheets of glyphs that stand for keys, buttons and gestures in texts: one for keyboard and mouse, one for touch
/// and one for each family of gamepads. Chooses the sheet that looks like the gamepad in use, and writes the markup by
/// which texts show a glyph, such as <c>&lt;size=131%&gt;&lt;sprite="XboxIcons" index=6&gt;&lt;size=100%&gt;</c>.
/// </summary>
public static class InputIconManager
{
    const string KeyboardSheet = "KeyboardIcons", TouchSheet = "TouchIcons";

    const int MouseIconAmount = 12;         // the first places on the sheet of keys belong to the mouse
    const int SpriteSizeRelative = 131;     // of a glyph, in percent of the text size

    static readonly List<Key> boundKeys = [];

    static string currentGamepadSheet = GetSheetName(GamepadMarks.Positions);
    static GamepadMarks currentMarks;

    /// <summary>Whether the player has taken up a gamepad with other marks than those that the texts show.</summary>
    public static bool IsOutdated => GetMarksInUse() != currentMarks;

    /// <summary>Draws all sheets anew for the current language, and chooses the one for the gamepad in use.</summary>
    public static void UpdateInputIcons()
    {
        currentMarks = GetMarksInUse();
        currentGamepadSheet = GetSheetName(currentMarks);

        InlinePicture.Register(KeyboardSheet, CreateKeyboardSheet());
        InlinePicture.Register(TouchSheet, [.. Enum.GetValues<TouchGesture>().Select(CreateGlyph)]);
        foreach (var marks in Enum.GetValues<GamepadMarks>())
        {
            var elements = Enum.GetValues<GamepadElement>();
            var glyphs = elements.Select(element => GamepadGlyphs.Create(marks, element));
            InlinePicture.Register(GetSheetName(marks), [.. glyphs]);
        }
    }

    /// <summary>Returns the markup that shows the glyph of a bound key, button, stick or gesture in a text.</summary>
    public static string GetRichText(Binding binding) => binding.Map.Controller switch
    {
        ControllerKind.Keyboard => GetRichText(KeyboardSheet, GetKeyIndex((Key)binding.Element)),
        ControllerKind.Mouse => GetRichText(KeyboardSheet, binding.Element),
        ControllerKind.Touch => GetRichText(TouchSheet, binding.Element),
        _ => GetRichText(currentGamepadSheet, (int)GetShownElement((GamepadElement)binding.Element)),
    };

    /// <summary>Returns the whole D-pad for each of its directions, which share one glyph.</summary>
    static GamepadElement GetShownElement(GamepadElement element) => element switch
    {
        GamepadElement.DPadUp or GamepadElement.DPadDown or GamepadElement.DPadLeft or GamepadElement.DPadRight =>
            GamepadElement.DPad,
        _ => element,
    };

    /// <summary>Returns the markup that shows a button or stick as it looks on one family of gamepads.</summary>
    public static string GetRichText(GamepadMarks marks, GamepadElement element) =>
        GetRichText(GetSheetName(marks), (int)element);

    /// <summary>
    /// Returns the markup for the two actions that name a device, while another device is in use; otherwise null.
    /// </summary>
    public static string? GetFixedRichText(int action, RealControllerType type) => (action, type) switch
    {
        (InputActionIds.LeftClick, RealControllerType.Joystick) =>
            GetSpriteTag(KeyboardSheet, (int)PointerButton.Left),
        (InputActionIds.RightStick, RealControllerType.KeyboardAndMouse) =>
            GetSpriteTag(GetSheetName(GamepadMarks.Letters), (int)GamepadElement.RightStickY),
        _ => null,
    };

    static GamepadMarks GetMarksInUse() => LastController.Gamepad?.Marks ?? currentMarks;

    static string GetSheetName(GamepadMarks marks) => marks switch
    {
        GamepadMarks.Letters => "XboxIcons",
        GamepadMarks.SwappedLetters => "SwitchIcons",
        GamepadMarks.Shapes => "PSIcons",
        _ => "GamepadIcons",
    };

    static int GetKeyIndex(Key key) => MouseIconAmount + boundKeys.IndexOf(key);

    static string GetRichText(string sheet, int index) =>
        $"<size={SpriteSizeRelative}%>{GetSpriteTag(sheet, index)}<size=100%>";

    static string GetSpriteTag(string sheet, int index) => $"<sprite=\"{sheet}\" index={index}>";

    static InlinePicture[] CreateKeyboardSheet()
    {
        var keys = from action in InputPlayer.Instance!.Actions
                   from binding in action.Bindings
                   where binding.Map.Controller is ControllerKind.Keyboard
                   group binding by (Key)binding.Element;

        boundKeys.Clear();
        boundKeys.AddRange(keys.Select(static key => key.Key));
        return
        [
            .. Enumerable.Range(0, MouseIconAmount).Select(static button => CreateGlyph((PointerButton)button)),
            .. keys.Select(static key => CreateGlyph(key.Key, key.First().ElementName)),
        ];
    }

    static InlinePicture CreateGlyph(PointerButton button) => CreateRoundGlyph(button switch
    {
        PointerButton.Left => "icons/mouse-left",
        PointerButton.Right => "icons/mouse-right",
        PointerButton.Middle => "icons/mouse-wheel",
        _ => "icons/mouse",
    });

    /// <summary>Returns the glyph of a keyboard key: an arrow, or a key cap with the key's localized name.</summary>
    /// <param name="name">The caption for keys without a localized name.</param>
    static InlinePicture CreateGlyph(Key key, string name) => key switch
    {
        Key.Left => new("icons/key-left"),
        Key.Right => new("icons/key-right"),
        Key.Up => new("icons/key-up"),
        Key.Down => new("icons/key-down"),
        _ => new("icons/key-blank", $"Key_{key}".TryLocalize(out string text) ? text : name),
    };

    static InlinePicture CreateGlyph(TouchGesture gesture) => CreateRoundGlyph(gesture switch
    {
        TouchGesture.Hold => "icons/touch-hold",
        TouchGesture.Drag => "icons/touch-drag",
        TouchGesture.Pinch => "icons/touch-pinch",
        _ => "icons/touch-tap",
    });

    static InlinePicture CreateRoundGlyph(Picture picture) => new(picture, Background: "kit/roundel");
}
