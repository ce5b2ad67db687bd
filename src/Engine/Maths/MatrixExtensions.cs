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
                float x = new Vector3(matrix.M11, matrix.M12, matrix.M13).LengthSquared();
                float y = new Vector3(matrix.M21, matrix.M22, matrix.M23).LengthSquared();
                float z = new Vector3(matrix.M31, matrix.M32, matrix.M33).LengthSquared();
                return MathF.Sqrt(MathF.Max(x, MathF.Max(y, z)));
            }
        }

        /// <summary>The scale factor that the matrix applies along each of its three axes.</summary>
        public Vector3 AxisScales =>
            new(matrix.X.AsVector3().Length(), matrix.Y.AsVector3().Length(), matrix.Z.AsVector3().Length());

        /// <summary>The inverse transpose of the matrix, which transforms normals under non-uniform scale.</summary>
        public Matrix4x4 NormalMatrix
        {
            get
            {
                Matrix4x4.Invert(matrix with { Translation = default }, out var inverse);
                return Matrix4x4.Transpose(inverse);
            }
        }
    }
}
