using Engine;

namespace Framework;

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
    /// Returns the glyphs of the buttons, keys or gestures that are bound to an input action on a kind of device, in
    /// the order of the bindings. It is empty if there are none.
    /// </summary>
    public static string GetRichText(int action, RealControllerType type)
    {
        var bound = InputPlayer.Instance![action];
        return GetRichText(bound, bound.Bindings, type);
    }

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
        var type = ControllerManager.CurrentControllerType;
        string glyphs = InputIconManager.GetFixedRichText(action.Id, type) ?? GetRichText(action, action.Bindings, type);

        // Under touch, a token without a gesture stays as it is typed.
        if (type is RealControllerType.Touch && glyphs == "") yield break;

        yield return new(GetActionName(action.Id), glyphs);
        foreach (bool isNegative in (bool[])[false, true])
        {
            var bindings = action.Bindings.FindAll(binding => binding.IsNegative == isNegative || IsStick(binding));
            yield return new(GetDirectionName(action.Id, isNegative), GetRichText(action, bindings, type));
        }
    }

    static string GetRichText(InputAction action, List<Binding> bindings, RealControllerType type)
    {
        var glyphs = from binding in bindings
                     where IsShown(binding, type)
                     select InputIconManager.GetRichText(binding);
        return string.Join("Gamepad_Instruction_Joiner".Localize(), glyphs.Distinct());
    }

    /// <summary>Returns whether texts show a binding to a player with some device.</summary>
    static bool IsShown(Binding binding, RealControllerType type)
    {
        if (binding.Map.Layout != InputPlayer.DefaultLayout) return false;

        bool isOnKeyboardOrMouse = binding.Map.Controller is ControllerKind.Keyboard or ControllerKind.Mouse;
        return type switch
        {
            RealControllerType.Touch => binding.Map.Controller is ControllerKind.Touch,
            RealControllerType.Joystick => binding.Map.Controller is ControllerKind.Joystick,
            _ => isOnKeyboardOrMouse,
        };
    }

    /// <summary>Returns whether a binding is a stick, which moves its axis in both directions.</summary>
    static bool IsStick(Binding binding) =>
        binding.Map.Controller is ControllerKind.Joystick
        && (GamepadElement)binding.Element <= GamepadElement.RightStickY;
}
