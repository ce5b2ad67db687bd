using Engine;

namespace Framework;

/// <summary>Steps round through numbered options with left and right, while its object has the focus.</summary>
public class LeftRightSelection : Component, IMoveAction, IContentComponent
{
    /// <summary>Called after every step, with and without the number of the option.</summary>
    public Action? onValueChanged;
    public Action<int>? onValueChangedInt;

    /// <summary>The number of the chosen option, and of the last one. They count from 0.</summary>
    public int _currentID, _maxValue;

    public virtual void OnMove(MoveEvent e)
    {
        if (e.Direction is MoveDirection.Right) StepRight();
        if (e.Direction is MoveDirection.Left) StepLeft();
    }

    public void StepRight() => Step(1);
    public void StepLeft() => Step(-1);

    /// <summary>Returns whether a step may be taken now.</summary>
    protected virtual bool CanMove() => true;

    void Step(int direction)
    {
        if (!CanMove()) return;

        _currentID = Mathg.Modulo(_currentID + direction, _maxValue + 1);
        onValueChanged?.Invoke();
        onValueChangedInt?.Invoke(_currentID);
    }
}
