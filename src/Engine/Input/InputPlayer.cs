using System.Numerics;

namespace Engine;

/// <summary>
/// Everything the player does, as actions: <c>player[id].WentDown</c>, or <c>player[id].On(…)</c> to be told. Which keys,
/// buttons and sticks drive them stands in an <see cref="InputMap"/>.
/// </summary>
public sealed class InputPlayer
{
    /// <summary>Layouts of the mouse: the second one is for the time while another device is in use.</summary>
    public const int DefaultLayout = 0, DisabledLayout = 1;

    readonly Dictionary<int, InputAction> byId;
    readonly InputAction[] actions;

    public InputPlayer(InputMap content)
    {
        LongPressTime = content.longPressTime;
        actions = [.. content.actions.Select(entry => new InputAction(entry, content))];
        byId = actions.ToDictionary(action => action.Id);
        Maps =
        [
            Bind(ControllerKind.Keyboard, DefaultLayout, entry => entry.keyboard),
            Bind(ControllerKind.Mouse, DefaultLayout, entry => entry.mouse),
            Bind(ControllerKind.Mouse, DisabledLayout, entry => entry.idleMouse),
            Bind(ControllerKind.Joystick, DefaultLayout, entry => entry.gamepad),
        ];

        ControllerMap Bind<T>(ControllerKind controller, int layout, Func<InputMap.ActionDefinition, InputMap.BoundElement<T>[]> partsOf) where T : struct, Enum
        {
            var map = new ControllerMap(controller, layout);
            foreach (var (entry, action) in content.actions.Zip(actions))
                foreach (var part in partsOf(entry))
                    action.Bindings.Add(new(map, part.Element, part.IsNegative));
            return map;
        }
    }

    /// <summary>The one player, or nobody while the actions are not loaded.</summary>
    [field: OutlivesRestart("the player stays at the keyboard")] public static InputPlayer? Instance { get; set; }

    /// <summary>In the order of the content file.</summary>
    public IReadOnlyList<InputAction> Actions => actions;
    public IReadOnlyList<ControllerMap> Maps { get; }
    public InputAction this[int id] => byId[id];

    /// <summary>Seconds after which a press counts as a long one.</summary>
    public float LongPressTime { get; }

    /// <summary>Some action's button, or the opposite one, went down in this frame.</summary>
    public bool AnyWentDown { get; private set; }

    public Vector2 Axis2D(int x, int y) => new(this[x].Axis, this[y].Axis);

    /// <summary>Reads the actions. Can be done on any thread.</summary>
    /// <param name="file">An <see cref="InputMap"/>, beside the program.</param>
    public static void Load(string file) => Instance = new(ContentLoader.LoadSingle<InputMap>(file));

    /// <summary>First all actions learn what happened, then their listeners: these may ask about any of them.</summary>
    internal void Update()
    {
        AnyWentDown = false;
        foreach (var action in actions)
        {
            action.Advance(Clock.UnscaledDelta);
            AnyWentDown |= action.WentDown || action.Negative.WentDown;
        }
        foreach (var action in actions) action.NotifyListeners();
    }
}
