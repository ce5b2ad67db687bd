using Engine;

namespace Framework;

/// <summary>Calls back when left or right is pressed while its object has the focus.</summary>
public sealed class NavigatableMoveEventHandler : Component, IMoveAction
{
    /// <summary>Called at every step to either side, before the other callbacks.</summary>
    public Action? onValueChanged;

    /// <summary>Called with 1 for a step to the right and -1 for one to the left.</summary>
    public Action<int>? onValueChangedIntDirection;

    /// <summary>Called last, for steps to one side.</summary>
    public Action? onMovedRight, onMovedLeft;

    public void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Right) StepRight();
        if (e.Direction is MoveDirection.Left) StepLeft();
    }

    public void StepRight()
    {
        OnValueChanged(1);
        onMovedRight?.Invoke();
    }

    public void StepLeft()
    {
        OnValueChanged(-1);
        onMovedLeft?.Invoke();
    }

    void OnValueChanged(int direction)
    {
        onValueChanged?.Invoke();
        onValueChangedIntDirection?.Invoke(direction);
    }
}
