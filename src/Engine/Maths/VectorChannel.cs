using System.Numerics;

namespace Engine;

/// <summary>One component of a vector.</summary>
public enum VectorChannel { X, Y, Z }

/// <summary>Reads the component of a vector that a <see cref="VectorChannel"/> names.</summary>
public static class VectorChannelExtensions
{
    /// <summary>Returns one component of a vector, or 0 for a channel that the vector does not have.</summary>
    public static float Get(this Vector2 vector, VectorChannel channel) => channel switch
    {
        VectorChannel.X => vector.X,
        VectorChannel.Y => vector.Y,
        _ => 0,
    };

    /// <inheritdoc cref="Get(Vector2, VectorChannel)"/>
    public static float Get(this Vector3 vector, VectorChannel channel) =>
        channel is VectorChannel.Z ? vector.Z : vector.AsVector2().Get(channel);
}
