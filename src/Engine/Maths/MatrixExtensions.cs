using System.Numerics;

namespace Engine;

public static class MatrixExtensions
{
    extension(in Matrix4x4 place)
    {
        /// <summary>How much it enlarges things, in the direction in which that is most.</summary>
        public float Size => MathF.Max(new Vector3(place.M11, place.M12, place.M13).Length(),
            MathF.Max(new Vector3(place.M21, place.M22, place.M23).Length(), new Vector3(place.M31, place.M32, place.M33).Length()));
    }
}
