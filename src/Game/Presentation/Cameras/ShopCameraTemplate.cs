using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>An asset that says how far and how fast the player can pan and zoom the view of a place.</summary>
public sealed class ShopCameraTemplate : Asset
{
    /// <summary>
    /// A corner of all that panning can show, in metres to the right of and above the point that the place's shot
    /// looks at.
    /// </summary>
    public required Vector2 minPosition, maxPosition;

    /// <summary>The seconds in which the view catches up with the player's movement.</summary>
    public float damping = 1.5f;

    /// <summary>The metres that the view moves for each unit of movement that a controller asks for.</summary>
    public float movementSpeed = 1;

    /// <summary>How much movement a controller asks for, before the player's speed setting for that device.</summary>
    public float dragSensitivity = 0.5f, keyboardSensitivity = 0.2f, cornerSensitivity = 0.4f, stickSensitivity = 0.2f;

    /// <summary>The condition under which the player cannot pan.</summary>
    public Conditional lockedConditional = new() { condition = false };

    /// <summary>The condition under which the view is zoomed in, unless the player uses a touch screen.</summary>
    public Conditional zoomInCondition = new() { condition = false };

    /// <summary>The vertical field of view at full zoom, in degrees.</summary>
    public required float zoomFOV;

    /// <summary>Where the wagon stands beside the day's sums, from 0 at the left of a 16:9 frame to 1.</summary>
    public float wagonBesideSums = 0.3f;

    /// <summary>The blend to the view of the day's sums.</summary>
    public GameplayCameraTransition sumsTransition = new();

    /// <summary>The vertical field of view in degrees while a visitor speaks.</summary>
    public float speakerFOV = 21;

    /// <summary>
    /// Where in the view a speaking visitor stands, from (0, 0) at the bottom left to (1, 1). The dialogue covers the
    /// lower part.
    /// </summary>
    public Vector2 speakerPosition = new(0.5f, 0.36f);

    /// <summary>The blend to a speaking visitor and back.</summary>
    public GameplayCameraTransition speakerTransition = new();
}
