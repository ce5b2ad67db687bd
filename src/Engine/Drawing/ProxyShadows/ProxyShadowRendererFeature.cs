namespace Engine;

/// <summary>Settings of the soft shadows that proxy shapes cast, which all cameras share.</summary>
public static class ProxyShadowRendererFeature
{
    /// <summary>Whether the graphics driver can draw soft shadows. Elsewhere, blob shadows take their place.</summary>
    public static bool ProxyShadowsSupportedBySystem => Gpu.HasCompute;

    /// <summary>
    /// The angular size of the light in degrees: 180 for the whole sky. A larger light casts softer shadows.
    /// </summary>
    public static float LightAngle { get; set; } = 60;

    /// <summary>The darkness of the shadows, from 0 to 1.</summary>
    public static float ShadowStrength { get; set; } = 1;

    public static ProxyShadowAlgorithm Algorithm { get; set; } = ProxyShadowAlgorithm.Indirect;

    /// <summary>How many frames the GPU buffers of a camera and a light are kept without being used.</summary>
    public static int MaxIdleFrames { get; set; } = 60;

    /// <summary>
    /// Whether the GPU buffers keep their size when the view gets smaller. That saves time while the player resizes the
    /// window, and costs memory.
    /// </summary>
    public static bool OnlyIncreaseResizableBuffers { get; set; }

    /// <summary>Whether the creation and the release of GPU buffers are logged.</summary>
    public static bool DebugMessages { get; set; }
}
