using static Engine.InputEventType;

namespace Engine;

/// <summary>What an action's listeners are told.</summary>
public readonly record struct InputEvent(InputAction Action, InputEventType Type);

/// <summary>
/// Something the player can do, whatever device it is done with: a button, and for movements also a second button for the
/// opposite direction and an axis from -1 to 1.
/// </summary>
public sealed class InputAction : ButtonState
{
    const float ButtonPoint = 0.5f;             // a stick pushed this far counts as a pressed button

    readonly IterationSafeList<Listener> listeners = new();
    readonly InputMap times;
    float axisBefore;
    bool isOld;                                 // held since the input was off: that is no press

    internal InputAction(InputMap.ActionDefinition entry, InputMap times)
    {
        (Id, Name, Category, Description) = (entry.id, entry.name, entry.category, entry.description ?? entry.name);
        this.times = times;
    }

    public int Id { get; }
    public string Name { get; }
    public string Category { get; }
    public string Description { get; }

    public ButtonState Negative { get; } = new();
    public float Axis { get; private set; }

    /// <summary>The keys, buttons and sticks that drive the action, in the order in which they are shown.</summary>
    public List<Binding> Bindings { get; } = [];

    public void Subscribe(InputEventType type, Action<InputEvent> call) => listeners.Add(new(this, type, call));
    public void Unsubscribe(InputEventType type, Action<InputEvent> call) => listeners.Remove(new(this, type, call));

    internal void Advance(float seconds)
    {
        float sum = 0;
        foreach (var binding in Bindings) sum += binding.Read(ref isOld);
        (axisBefore, Axis) = (Axis, Math.Clamp(sum, -1, 1));
        isOld &= MathF.Abs(Axis) >= ButtonPoint;
        Advance(!isOld && Axis >= ButtonPoint, seconds);
        Negative.Advance(!isOld && Axis <= -ButtonPoint, seconds);
    }

    internal void NotifyListeners() => listeners.ForEach(static listener => listener.Tell());

    /// <summary>In this frame.</summary>
    public bool IsTriggered(InputEventType type) => type switch
    {
        Update => true,
        AxisActive or AxisRawActive => Axis != 0,
        AxisInactive or AxisRawInactive => Axis == 0,
        AxisActiveOrJustInactive or AxisRawActiveOrJustInactive => Axis != 0 || axisBefore != 0,
        >= NegativeButtonPressed and <= NegativeButtonRepeating => Negative.HasEvent(type - (NegativeButtonPressed - ButtonPressed), times),
        >= NegativeButtonDoublePressJustReleased => Negative.HasEvent(type - (NegativeButtonDoublePressJustReleased - ButtonDoublePressJustReleased), times),
        _ => HasEvent(type, times),
    };

    sealed record Listener(InputAction Action, InputEventType Type, Action<InputEvent> Call)
    {
        public void Tell()
        {
            if (Action.IsTriggered(Type)) Call(new(Action, Type));
        }
    }
}
