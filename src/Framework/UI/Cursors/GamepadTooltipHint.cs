using System.Numerics;
using Engine;

namespace Framework;

/// <summary>A marker on an object that has a tooltip, shown while the tooltip mode is open.</summary>
public sealed class GamepadTooltipHint : Image
{
    const float Diameter = 34;

    readonly Follower follower = new();

    public GamepadTooltipHint() : base("kit/tooltip-hint")
    {
        Size = new(Diameter);
        IsHitTarget = false;
        Add(follower);
    }

    /// <summary>Returns the position of a tooltip's marker on the screen: the upper right corner of its object.</summary>
    public static Vector2 GetPosition(Tooltip tooltip)
    {
        var bounds = tooltip.GetViewportRect();
        return new(bounds.Right, bounds.Top);
    }

    public void Setup(Tooltip tooltip)
    {
        follower.PositionProvider = new MarkerPosition(tooltip);
        follower.SetPosition();
    }

    /// <summary>Keeps the marker on its object, and hides it once the object has no tooltip to show.</summary>
    sealed class Follower : ViewportPositionFollowerBase
    {
        protected override void UpdateAfterCameraUpdate()
        {
            if (HasValidProvider) SetPosition();
            else Object.Active = false;
        }
    }

    sealed class MarkerPosition(Tooltip tooltip) : IViewportPositionProvider
    {
        public Vector3 GetPosition() => new(GamepadTooltipHint.GetPosition(tooltip), 0);

        public bool IsValid() => tooltip.Exists() && TooltipControllerCursor.IsReachable(tooltip);
    }
}
