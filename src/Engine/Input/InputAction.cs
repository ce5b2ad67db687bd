using static Engine.InputEventType;

namespace Engine;

/// <summary>The argument passed to the listener of an input action: the action and the event it triggered.</summary>
public readonly record struct InputEvent(InputAction Action, InputEventType Type);

/// <summary>
/// A device-independent input action, such as "cancel" or "move the view". It can be read as a button, as an axis from
/// -1 to 1, and as a second button for the negative direction.
/// </summary>
public sealed class InputAction : ButtonState
{
    const float PressThreshold = 0.5f;      // an axis pushed this far counts as a pressed button

    readonly IterationSafeList<Listener> listeners = new();
    readonly InputMap timings;
    float previousAxis;
    bool isStalePress;                      // held since before its map became active, and ignored until released

    internal InputAction(InputMap.ActionDefinition definition, InputMap timings)
    {
        Id = definition.id;
        Name = definition.name;
        Category = definition.category;
        Description = definition.description ?? definition.name;
        this.timings = timings;
    }

    public int Id { get; }
    public string Name { get; }
    public string Category { get; }
    public string Description { get; }

    /// <summary>The button that counts as held while the action's axis is pushed in the negative direction.</summary>
    public ButtonState Negative { get; } = new();

    /// <summary>
    /// The input action's axis value: the sum of all its bound keys, buttons and sticks, clamped to -1..1.
    /// </summary>
    public float Axis { get; private set; }

    /// <summary>The keys, buttons and sticks that drive the action, in the order in which they are shown.</summary>
    public List<Binding> Bindings { get; } = [];

    /// <summary>Registers a listener that is called in every frame in which the action triggers an event.</summary>
    public void Subscribe(InputEventType type, Action<InputEvent> callback) => listeners.Add(new(this, type, callback));

    public void Unsubscribe(InputEventType type, Action<InputEvent> callback) =>
        listeners.Remove(new(this, type, callback));

    /// <summary>Returns whether the action triggers the given kind of input event in this frame.</summary>
    public bool IsTriggered(InputEventType type) => type switch
    {
        Update => true,
        AxisActive or AxisRawActive => Axis != 0,
        AxisInactive or AxisRawInactive => Axis == 0,
        AxisActiveOrJustInactive or AxisRawActiveOrJustInactive => Axis != 0 || previousAxis != 0,

        // Both blocks of negative events are in the same order as their positive counterparts.
        >= NegativeButtonPressed and <= NegativeButtonRepeating =>
            Negative.HasEvent(ButtonPressed + (type - NegativeButtonPressed), timings),
        >= NegativeButtonDoublePressJustReleased =>
            Negative.HasEvent(ButtonDoublePressJustReleased + (type - NegativeButtonDoublePressJustReleased), timings),

        _ => HasEvent(type, timings),
    };

    /// <summary>
    /// Reads the input action's bindings, and updates its axis value and its button state in both directions.
    /// </summary>
    internal void Advance(float seconds)
    {
        float sum = 0;
        foreach (var binding in Bindings) sum += binding.Read(ref isStalePress);
        previousAxis = Axis;
        Axis = Math.Clamp(sum, -1, 1);

        if (MathF.Abs(Axis) < PressThreshold) isStalePress = false;
        Advance(!isStalePress && Axis >= PressThreshold, seconds);
        Negative.Advance(!isStalePress && Axis <= -PressThreshold, seconds);
    }

    internal void NotifyListeners() => listeners.ForEach(static listener => listener.InvokeIfTriggered());

    /// <summary>A callback that is subscribed to one kind of event of an input action.</summary>
    sealed record Listener(InputAction Action, InputEventType Type, Action<InputEvent> Callback)
    {
        public void InvokeIfTriggered()
        {
            if (Action.IsTriggered(Type)) Callback(new(Action, Type));
        }
    }
}
