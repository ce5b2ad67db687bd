using System.Numerics;

namespace Engine;

/// <summary>Extension members for transformation matrices.</summary>
public static class MatrixExtensions
{
    extension(in Matrix4x4 matrix)
    {
        /// <summary>The largest of the scale factors that the matrix applies along its three axes.</summary>
        public float MaxScale
        {
            get
            {
                float x = new Vector3(matrix.M11, matrix.M12, matrix.M13).Length();
                float y = new Vector3(matrix.M21, matrix.M22, matrix.M23).Length();
                float z = new Vector3(matrix.M31, matrix.M32, matrix.M33).Length();
                return MathF.Max(x, MathF.Max(y, z));
            }
        }
    }
}
