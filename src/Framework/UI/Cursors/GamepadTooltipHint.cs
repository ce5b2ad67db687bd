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

    public void Setup(Tooltip tooltip)
    {
        follower.PositionProvider = new CornerProvider(tooltip);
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

    /// <summary>Supplies the upper right corner on screen of an object with a tooltip.</summary>
    sealed class CornerProvider(Tooltip tooltip) : IViewportPositionProvider
    {
        public Vector3 GetPosition()
        {
            var bounds = tooltip.GetViewportRect();
            return new(bounds.Right, bounds.Top, 0);
        }

        public bool IsValid() => tooltip.Exists() && TooltipControllerCursor.IsReachable(tooltip);
    }
}
