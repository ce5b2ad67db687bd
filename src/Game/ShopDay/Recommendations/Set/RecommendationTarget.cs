using System.Numerics;
using Engine;

namespace Game;

/// <summary>Moves its object to the head of the visitor who asks for advice.</summary>
public sealed class RecommendationTarget(RecommendationManager manager) : Component
{
    /// <summary>Where the marker goes when nobody in particular asks, or null to leave it where it is.</summary>
    public SceneObject? restPosition;

    /// <summary>Whether the marker stands straight above the visitor's feet, however the head is held.</summary>
    public bool centerHeadPosition;

    public void AdjustPosition()
    {
        if (manager.source.Alive is not { } visitor)
        {
            if (restPosition is not null) Object.Position = restPosition.Position;
            return;
        }

        var bones = visitor.Object.Get<BoneProvider>();
        Vector3? head = centerHeadPosition ? bones?.GetCenteredHeadPosition() : bones?.GetHead()?.Position;
        Object.Position = head ?? visitor.Object.Position;
        if (centerHeadPosition) Object.Rotation = visitor.Object.Rotation;
    }
}
