namespace Engine;

/// <summary>The post-process anti-aliasing filter for images that are not supersampled.</summary>
public enum AntiAliasingMode
{
    None,

    /// <summary>Fast approximate anti-aliasing (FXAA), which blurs along edges.</summary>
    EdgeBlur,

    /// <summary>Morphological anti-aliasing, which searches for the ends of each edge and keeps more detail.</summary>
    EdgeSearch,
}

/// <summary>A set of graphics options: shadows, ambient occlusion, reflections, time slicing, anti-aliasing.</summary>
/// <param name="ShadowMapSize">The width and height of the shadow map in texels; 0 turns cast shadows off.</param>
/// <param name="HasSoftShadows">Whether the shadow map is filtered with six samples instead of two.</param>
/// <param name="ReflectionDownscale">The divisor of the planar reflection's size; 0 reflects only the sky.</param>
/// <param name="IsTimeSliced">
/// Whether only dynamic objects are drawn in every frame, while static ones are cached and refreshed over several
/// frames. Turns supersampling off.
/// </param>
public sealed record RenderQuality(
    int ShadowMapSize,
    bool HasSoftShadows,
    bool HasAmbientOcclusion,
    int ReflectionDownscale,
    bool IsTimeSliced)
{
    public static RenderQuality High { get; } = new(
        ShadowMapSize: 2048,
        HasSoftShadows: true,
        HasAmbientOcclusion: true,
        ReflectionDownscale: 2,
        IsTimeSliced: false)
    {
        ProxyShadowDownscale = 2,
    };

    public static RenderQuality Medium { get; } = new(
        ShadowMapSize: 1024,
        HasSoftShadows: false,
        HasAmbientOcclusion: false,
        ReflectionDownscale: 4,
        IsTimeSliced: false)
    {
        ProxyShadowDownscale = 3,
    };

    /// <summary>
    /// The quality preset for software rasterizers, which draw a busy scene with it 30 times a second on eight cores.
    /// </summary>
    public static RenderQuality Low { get; } = Medium with
    {
        ProxyShadowDownscale = 4,
        IsTimeSliced = true,
    };

    /// <summary>
    /// The divisor of the resolution at which the soft shadows of proxy shapes are drawn; 0 draws blob shadows instead.
    /// </summary>
    public int ProxyShadowDownscale { get; init; }

    /// <summary>The quality of the soft shadows as shaders know it: 0, 1, 2 or 4, which is the best.</summary>
    public int ProxyShadowLevel => ProxyShadowDownscale switch { 0 => 0, <= 2 => 4, 3 => 2, _ => 1 };

    public AntiAliasingMode AntiAliasing { get; init; } = AntiAliasingMode.EdgeBlur;
}
