using Engine;
using static Game.InputActionIds;

namespace Game;

/// <summary>
/// Texts speak of buttons by what they do: "!UISubmit". Here that becomes the picture of the button which does it on the device in
/// the player's hands.
/// </summary>
public static class ActionRichTextTranslator
{
    const string Sheet = "Buttons";
    const float Height = 1.7f;              // of a picture, in sizes of the text

    static InlinePicture[] pictures = [];   // of all devices

    /// <summary>What a text says to show an action's button.</summary>
    public static string GetActionName(int action) => "!" + InputPlayer.Instance![action].Name;

    /// <summary>For another device, another language or other bindings: all texts on the screen change at once.</summary>
    public static void UpdateReplacementPairs()
    {
        if (!LocalizationManager.IsSetup) return;               // the first language calls again
        var actions = InputPlayer.Instance!.Actions;
        pictures = [.. actions.SelectMany(static action => action.Bindings).Select(PictureOf).Distinct()];
        InlinePicture.Register(Sheet, pictures);
        LocalizationManager.ButtonGlyphPairs =
        [
            .. from action in actions
               orderby action.Name.Length descending            // "!ScrollRightAlt" before "!ScrollRight"
               select new StaticReplacementPair(GetActionName(action.Id), GetRichText(action)),
        ];
        Label.RefreshAll();
    }

    /// <summary>Paints the buttons of all devices, so that changing hands does not make the game stutter.</summary>
    public static Task Prepare() => PicturePreloader.Preload(new Label(Text.Plain(string.Concat(pictures.Select(TagOf)))));

    static string GetRichText(InputAction action)
    {
        bool isGamepad = action.Id is RightStick || ControllerManager.IsGamePad && action.Id is not LeftClick;      // these two name a device
        var buttons = from binding in action.Bindings
                      where binding.Map is { Layout: InputPlayer.DefaultLayout } map && map.Controller is ControllerKind.Joystick == isGamepad
                      select TagOf(PictureOf(binding));
        return string.Join("Gamepad_Instruction_Joiner".Localize(), buttons.Distinct());
    }

    static string TagOf(InlinePicture picture) => $"<sprite=\"{Sheet}\" index={Array.IndexOf(pictures, picture)}>";

    static InlinePicture PictureOf(Binding binding) => binding.Map.Controller switch
    {
        ControllerKind.Keyboard => PictureOf((Key)binding.Element, binding.ElementName),
        ControllerKind.Mouse => OnPaper((PointerButton)binding.Element switch
        {
            PointerButton.Left => "icons/mouse-left",
            PointerButton.Right => "icons/mouse-right",
            PointerButton.Middle => "icons/mouse-wheel",
            _ => "icons/mouse",
        }),
        _ => OnPaper((GamepadElement)binding.Element switch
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
            GamepadElement.LeftStick or GamepadElement.LeftStickX or GamepadElement.LeftStickY => "icons/pad-stick-left",
            GamepadElement.RightStick or GamepadElement.RightStickX or GamepadElement.RightStickY => "icons/pad-stick-right",
            _ => "icons/pad-dpad",
        }),
    };

    /// <param name="name">For keys that have none in the player's language: what they write.</param>
    static InlinePicture PictureOf(Key key, string name) => key switch
    {
        Key.Left => new("icons/key-left", Height: Height),
        Key.Right => new("icons/key-right", Height: Height),
        Key.Up => new("icons/key-up", Height: Height),
        Key.Down => new("icons/key-down", Height: Height),
        _ => new("icons/key-blank", $"Key_{key}".TryLocalize(out string text) ? text : name, Height: Height),
    };

    static InlinePicture OnPaper(Picture picture) => new(picture, Background: "kit/roundel", Height: Height);
}
