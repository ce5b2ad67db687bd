using Engine;
using static Game.InputActionIds;

namespace Game;

/// <summary>
/// Replaces action tokens in texts, such as "!UISubmit", with the glyphs of the buttons bound to that action on the
/// current input device.
/// </summary>
public static class ActionRichTextTranslator
{
    /// <summary>
    /// Returns the token that stands for an input action's button glyph in a text: "!" and the action's name. For an
    /// action that the input map lacks, it is empty.
    /// </summary>
    public static string GetActionName(int action)
    {
        if (InputPlayer.Instance?.Find(action) is { } found) return "!" + found.Name;

        Log.Warning($"Did not find Action: {action}");
        return "";
    }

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

        InputIconManager.UpdateInputIcons();
        LocalizationManager.ButtonGlyphPairs =
        [
            .. from action in InputPlayer.Instance!.Actions
               orderby action.Name.Length descending            // "!ScrollRightAlt" before "!ScrollRight"
               from pair in GetPairs(action)
               select pair,
        ];
        ControllerManager.NotifyReplacementPairsUpdated();
        Label.RefreshAll();
    }

    /// <summary>
    /// Rasterizes the button glyphs of all devices in advance, so that switching devices causes no stutter.
    /// </summary>
    public static Task Prepare()
    {
        var bindings = InputPlayer.Instance!.Actions.SelectMany(static action => action.Bindings);
        var onGamepads = from marks in Enum.GetValues<GamepadMarks>()
                         from element in Enum.GetValues<GamepadElement>()
                         select InputIconManager.GetRichText(marks, element);
        var glyphs = bindings.Select(InputIconManager.GetRichText).Concat(onGamepads).Distinct();
        return PicturePreloader.Preload(new Label(Text.Plain(string.Concat(glyphs))));
    }

    static IEnumerable<StaticReplacementPair> GetPairs(InputAction action)
    {
        // Under touch, a token without a gesture stays as it is typed.
        if (ControllerManager.IsTouch && !action.Bindings.Exists(IsShown)) yield break;

        yield return new(GetActionName(action.Id), GetRichText(action.Bindings));
        foreach (bool isNegative in (bool[])[false, true])
        {
            var bindings = action.Bindings.FindAll(binding => binding.IsNegative == isNegative || IsStick(binding));
            yield return new(GetDirectionName(action.Id, isNegative), GetRichText(bindings));
        }

        bool IsShown(Binding binding) => IsOnShownDevice(action, binding);

        string GetRichText(List<Binding> bindings) => string.Join(
            "Gamepad_Instruction_Joiner".Localize(),
            bindings.Where(IsShown).Select(InputIconManager.GetRichText).Distinct());
    }

    /// <summary>Returns whether texts about an action show one of its bindings, given the device in use.</summary>
    static bool IsOnShownDevice(InputAction action, Binding binding)
    {
        if (binding.Map.Layout != InputPlayer.DefaultLayout) return false;

        bool isOnKeyboardOrMouse = binding.Map.Controller is ControllerKind.Keyboard or ControllerKind.Mouse;
        return ControllerManager.CurrentControllerType switch
        {
            RealControllerType.Touch => binding.Map.Controller is ControllerKind.Touch,

            // These two name a device, so they show its glyph whichever device is current.
            _ when action.Id is RightStick => binding.Map.Controller is ControllerKind.Joystick,
            _ when action.Id is LeftClick => isOnKeyboardOrMouse,

            RealControllerType.Joystick => binding.Map.Controller is ControllerKind.Joystick,
            _ => isOnKeyboardOrMouse,
        };
    }

    /// <summary>Returns whether a binding is a stick, which moves its axis in both directions.</summary>
    static bool IsStick(Binding binding) =>
        binding.Map.Controller is ControllerKind.Joystick
        && (GamepadElement)binding.Element <= GamepadElement.RightStickY;
}
