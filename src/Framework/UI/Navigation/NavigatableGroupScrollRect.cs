using Engine;

namespace Framework;

/// <summary>
/// A navigation group in a scroll view, which keeps its focused member in view while the gamepad or the keyboard leads
/// the focus. With a pointer, the view stays where the player scrolls it.
/// </summary>
public sealed class NavigatableGroupScrollRect(ScrollView scrollRect) : NavigatableGroup
{
    /// <summary>The fraction of the remaining distance that the view scrolls in each frame, from 0 to 1.</summary>
    public float hardeness = 0.5f;

    /// <summary>Whether the view is scrolled up and down, instead of sideways.</summary>
    public bool vertical = true;

    /// <summary>The normalized scroll position that the view is moving to.</summary>
    public float targetPosition { get; private set; }

    float Position
    {
        get => vertical ? scrollRect.NormalizedPosition.Y : scrollRect.NormalizedPosition.X;
        set
        {
            var current = scrollRect.NormalizedPosition;
            scrollRect.NormalizedPosition = vertical ? current with { Y = value } : current with { X = value };
        }
    }

    /// <summary>Aims at the position that has the focused element in the middle, if it is a direct member.</summary>
    public void UpdateTargetPosition()
    {
        if (currentElement.Alive is not { Object: UIObject focused } element || element.parent != this) return;

        targetPosition = vertical
            ? scrollRect.GetNormalizedPositionToBringChildInto(focused)
            : scrollRect.GetNormalizedPositionToBringChildIntoHorizontal(focused);
    }

    public void SetPositionToTargetPosition() => Position = targetPosition;

    public void LerpToTargetPosition() => Position = float.Lerp(Position, targetPosition, Math.Clamp(hardeness, 0, 1));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        targetPosition = vertical ? 1 : 0;      // the top, or the left end
        if (!ControllerManager.IsUsingPointer) UpdateTargetPosition();
        SetPositionToTargetPosition();
    }

    protected override void OnUpdate()
    {
        if (ControllerManager.IsUsingPointer) return;

        UpdateTargetPosition();
        LerpToTargetPosition();
    }
}
