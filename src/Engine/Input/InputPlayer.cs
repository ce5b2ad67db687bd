using System.Numerics;

namespace Engine;

/// <summary>
/// The player's input actions, built from an <see cref="InputMap"/> and looked up by id. Poll them with
/// <c>player[id].WentDown</c>, or listen with <c>player[id].Subscribe(…)</c>.
/// </summary>
public sealed class InputPlayer
{
    /// <summary>The id of the set of input bindings (the layout) that each kind of device normally uses.</summary>
    public const int DefaultLayout = 0;

    /// <summary>
    /// The id of the set of mouse bindings (the layout) that applies while another input device is in use.
    /// </summary>
    public const int DisabledLayout = 1;

    readonly InputAction[] actions;
    readonly Dictionary<int, InputAction> actionsById;

    public InputPlayer(InputMap inputMap)
    {
        var taken = inputMap.actions.GroupBy(action => action.id).FirstOrDefault(same => same.Count() > 1);
        if (taken is not null)
        {
            string names = string.Join(", ", taken.Select(action => action.name));
            throw new ContentError($"these actions have the same id: {names}", inputMap.DefinedIn);
        }

        LongPressTime = inputMap.longPressTime;
        actions = [.. inputMap.actions.Select(definition => new InputAction(definition, inputMap))];
        actionsById = actions.ToDictionary(action => action.Id);
        Maps =
        [
            Bind(new(ControllerKind.Keyboard, DefaultLayout), definition => definition.keyboard),
            Bind(new(ControllerKind.Mouse, DefaultLayout), definition => definition.mouse),
            Bind(new(ControllerKind.Mouse, DisabledLayout), definition => definition.idleMouse),
            Bind(new(ControllerKind.Joystick, DefaultLayout), definition => definition.gamepad),
            Bind(new(ControllerKind.Touch, DefaultLayout), definition => definition.touch),
        ];

        ControllerMap Bind<T>(ControllerMap map, Func<InputMap.ActionDefinition, InputMap.BoundElement<T>[]> elementsOf)
            where T : struct, Enum
        {
            foreach (var (definition, action) in inputMap.actions.Zip(actions))
            {
                foreach (var bound in elementsOf(definition))
                    action.Bindings.Add(new(map, bound.Element, bound.IsNegative));
            }
            return map;
        }
    }

    /// <summary>The input of the game's only player, or null until the input map is loaded.</summary>
    [field: OutlivesRestart("input keeps working during a restart")]
    public static InputPlayer? Instance { get; set; }

    /// <summary>All input actions, in the order of the content file.</summary>
    public IReadOnlyList<InputAction> Actions => actions;

    public IReadOnlyList<ControllerMap> Maps { get; }

    /// <summary>The seconds after which a held button counts as a long press.</summary>
    public float LongPressTime { get; }

    /// <summary>Whether any input action was pressed in this frame, in either direction.</summary>
    public bool AnyWentDown { get; private set; }

    public InputAction this[int id] => actionsById[id];

    /// <summary>Returns the input action with an id, or null if the input map has none.</summary>
    public InputAction? Find(int id) => actionsById.GetValueOrDefault(id);

    /// <summary>Returns the axes of two input actions as one vector.</summary>
    public Vector2 Axis2D(int xActionId, int yActionId) => new(this[xActionId].Axis, this[yActionId].Axis);

    /// <summary>Loads an input map file and creates <see cref="Instance"/> from it. Works on any thread.</summary>
    /// <param name="file">The path of the file, relative to the executable.</param>
    public static void Load(string file) => Instance = new(ContentLoader.LoadSingle<InputMap>(file));

    /// <summary>Updates all input actions, and only then calls listeners, which may read any action.</summary>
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
