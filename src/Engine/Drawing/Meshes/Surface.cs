namespace Engine;

/// <summary>The kind of surface that a vertex belongs to, which decides how the default shader treats it.</summary>
public enum Surface
{
    /// <summary>An ordinary painted surface.</summary>
    Paint,

    /// <summary>The pale cut edge of a piece of card.</summary>
    Edge,

    /// <summary>The surface of lamps and windows: lit normally by day, and emissive by night.</summary>
    Glow,

    /// <summary>The ground of a place, whose colours come from one painted texture.</summary>
    Ground,

    /// <summary>A painted surface on which snow never settles.</summary>
    Plain,

    /// <summary>A flag that can be added to any kind of surface to make its vertices sway in the wind.</summary>
    Sways = 16,
}
