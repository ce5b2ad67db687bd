namespace Engine;

/// <summary>
/// The surface type stored in a mesh vertex, such as cut edge or lit window, which decides how the default shader
/// shades it.
/// </summary>
public enum Surface
{
    /// <summary>The default surface type of a mesh vertex: coloured from the palette and lit normally.</summary>
    Paint,

    /// <summary>
    /// The surface type of mesh vertices on the cut edge of a cardboard shape, which is shaded paler.
    /// </summary>
    Edge,

    /// <summary>
    /// The surface type of mesh vertices on lamps and windows: lit normally by day, and emissive by night.
    /// </summary>
    Glow,

    /// <summary>The surface type of mesh vertices that are shaded normally but never covered by snow.</summary>
    Plain,

    /// <summary>A flag that can be added to any surface type of a mesh to make its vertices sway in the wind.</summary>
    Sways = 16,

    /// <summary>A flag that can be added to any surface type of a mesh to make its vertices ride the swell.</summary>
    Floats = 32,
}
