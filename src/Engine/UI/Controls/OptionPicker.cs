namespace Engine;

/// <summary>One of several options, known by its number.</summary>
public class OptionPicker(string name = "") : ValueControl<int>(name), IMoveAction
{
    public IReadOnlyList<string> Options { get; set { field = value; SetValue(Value, notify: false); OnValueChanged(); } } = [];
    public string SelectedOption => Value < Options.Count ? Options[Value] : "";

    /// <param name="isLooping">Whether the first option follows the last.</param>
    public void Step(int direction, bool isLooping = true, bool notify = true)
    {
        if (Options.Count == 0) return;
        int next = Value + direction;
        SetValue(isLooping ? (next % Options.Count + Options.Count) % Options.Count : next, notify);
    }

    public void OnMove(MoveEvent e)
    {
        if (IsInteractable && e.Direction is (MoveDirection.Left or MoveDirection.Right)) Step(e.Direction == MoveDirection.Right ? 1 : -1);
    }

    protected override int Constrain(int wanted) => Math.Clamp(wanted, 0, Math.Max(Options.Count - 1, 0));
}
