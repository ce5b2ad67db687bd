namespace Engine;

/// <summary>A control that steps left and right through a list of options. Its value is the option's index.</summary>
public class OptionPicker(string name = "") : ValueControl<int>(name), IMoveAction
{
    public IReadOnlyList<Text> Options
    {
        get;
        set
        {
            field = value;
            SetValue(Value, notify: false);
            OnValueChanged();
        }
    } = [];

    /// <summary>The text of the selected option, or the empty text if there are no options.</summary>
    public Text SelectedOption => Value < Options.Count ? Options[Value] : Text.None;

    /// <summary>Selects the next option (direction 1) or the previous one (direction -1).</summary>
    /// <param name="isLooping">True to wrap around at the ends of the list, false to stop there.</param>
    public void Step(int direction, bool isLooping = true, bool notify = true)
    {
        if (Options.Count == 0) return;

        int index = Value + direction;
        if (isLooping) index = (index % Options.Count + Options.Count) % Options.Count;
        SetValue(index, notify);
    }

    public virtual void OnMove(MoveEvent e)
    {
        if (!IsInteractable) return;
        if (e.Direction == MoveDirection.Right) Step(1);
        if (e.Direction == MoveDirection.Left) Step(-1);
    }

    protected override int Constrain(int value) => Math.Clamp(value, 0, Math.Max(Options.Count - 1, 0));
}
