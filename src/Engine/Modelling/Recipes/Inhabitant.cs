using System.Numerics;

namespace Engine;

/// <summary>
/// A background character of a place in the game: its model, placement, animations and walking route.
/// </summary>
/// <param name="Name">The name of the model of the character's body.</param>
/// <param name="Model">The character's skinned model.</param>
/// <param name="PoseClips">The animation clips that play together while the character stands.</param>
/// <param name="GestureClips">The one-shot animation clips that the character plays now and then.</param>
/// <param name="Waypoints">The points along which the character walks to and fro; empty for one who stays.</param>
public sealed record Inhabitant(
    string Name,
    Model Model,
    Vector3 Position,
    Quaternion Rotation,
    float Scale,
    IReadOnlyList<string> PoseClips,
    IReadOnlyList<string> GestureClips,
    Vector3[] Waypoints)
{
    /// <summary>Returns the same character turned about the origin, and then moved.</summary>
    public Inhabitant MovedBy(Vector3 offset, Quaternion rotation) => this with
    {
        Position = Move(Position, offset, rotation),
        Rotation = rotation * Rotation,
        Waypoints = [.. Waypoints.Select(point => Move(point, offset, rotation))],
    };

    static Vector3 Move(Vector3 point, Vector3 offset, Quaternion rotation) =>
        Vector3.Transform(point, rotation) + offset;
}
