using Engine;
using static Game.InputActionIds;

namespace Game;

/// <summary>
/// Texts speak of buttons by what they do: "!UISubmit". Here that becomes the picture of the button which does it on the device in
/// use.
/// </summary>
public static class ActionRichTextTranslator
{
    const string Sheet = "Buttons";
    const float Height = 1.7f;              // of a picture, in sizes of the text

    /// <summary>What a text says to show an action's button.</summary>
    public static string GetActionName(int action) => "!" + InputPlayer.Instance![action].Name;

    /// <summary>For another device, another language, or other bindings: all texts on the screen change at once.</summary>
    public static void UpdateReplacementPairs()
    {
        var pictures = new List<InlinePicture>();
        LocalizationManager.ButtonPairs =
        [
            .. from action in InputPlayer.Instance!.Actions
               orderby action.Name.Length descending            // "!ScrollRightAlt" before "!ScrollRight"
               select new StaticReplacementPair(GetActionName(action.Id), GetRichText(action, pictures)),
        ];
        InlinePicture.Register(Sheet, pictures);
        Label.RefreshAll();
    }

    static string GetRichText(InputAction action, List<InlinePicture> pictures)
    {
        bool isGamepad = action.Id switch { LeftClick => false, RightStick => true, _ => ControllerManager.IsGamePad };       // two speak of a device of their own
        var buttons = from binding in action.Bindings
                      where binding.Map is { Layout: InputPlayer.DefaultLayout } map && map.Controller is ControllerKind.Joystick == isGamepad
                      select PictureOf(binding);
        return string.Join(((LocalizedString)"Gamepad_Instruction_Joiner").GetProperty(), buttons.Distinct().Select(Add));

        string Add(InlinePicture picture)
        {
            pictures.Add(picture);
            return $"<sprite=\"{Sheet}\" index={pictures.Count - 1}>";
        }
    }

    static InlinePicture PictureOf(Binding binding) => binding.Map.Controller switch
    {
        ControllerKind.Keyboard => (Key)binding.Element switch
        {
            Key.Left => new("icons/key-left", Height: Height),
            Key.Right => new("icons/key-right", Height: Height),
            Key.Up => new("icons/key-up", Height: Height),
            Key.Down => new("icons/key-down", Height: Height),
            _ => new("icons/key-blank", NameOf(binding), Height: Height),
        },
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
            GamepadElement.Start or GamepadElement.Guide => "icons/pad-start",
            GamepadElement.LeftStickButton => "icons/pad-stick-left-press",
            GamepadElement.RightStickButton => "icons/pad-stick-right-press",
            GamepadElement.LeftStick or GamepadElement.LeftStickX or GamepadElement.LeftStickY => "icons/pad-stick-left",
            GamepadElement.RightStick or GamepadElement.RightStickX or GamepadElement.RightStickY => "icons/pad-stick-right",
            _ => "icons/pad-dpad",
        }),
    };

    static InlinePicture OnPaper(Picture picture) => new(picture, Ground: "kit/roundel", Height: Height);

    /// <summary>Keys that write a letter are named after it; others may have another name in the player's language.</summary>
    static string NameOf(Binding key) => LocalizationManager.HasKey($"Key_{(Key)key.Element}") ? ((LocalizedString)$"Key_{(Key)key.Element}").GetProperty() : key.ElementName;
}
