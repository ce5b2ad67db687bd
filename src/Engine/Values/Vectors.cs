using System.Numerics;

namespace Engine;

public static class Vectors
{
    extension(in Matrix4x4 place)
    {
        /// <summary>How much it enlarges things.</summary>
        public float Size => new Vector3(place.M11, place.M12, place.M13).Length();
    }
}
