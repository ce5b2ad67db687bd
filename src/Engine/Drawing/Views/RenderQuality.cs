namespace Engine;

/// <summary>What is done about stair steps along edges in the finished picture.</summary>
public enum AntiAliasingMode { None, EdgeBlur, EdgeSearch }

/// <summary>What a level of quality leaves out or shrinks.</summary>
/// <param name="ShadowMapSize">Its width in dots; at 0 nothing casts a shadow.</param>
/// <param name="ShadowMapInterval">Frames from one shadow map to the next.</param>
/// <param name="ReflectionDownscale">Puddles show the world at this part of its size; at 0 they show the sky alone.</param>
/// <param name="IsTimeSliced">Only what moves is drawn in every frame, and the world behind it bit by bit, with one dot for each of its target.</param>
public sealed record RenderQuality(int ShadowMapSize, int ShadowMapInterval, bool HasSoftShadows, bool HasAmbientOcclusion, int ReflectionDownscale, bool IsTimeSliced)
{
    public AntiAliasingMode AntiAliasing { get; init; } = AntiAliasingMode.EdgeBlur;

    public static RenderQuality High { get; } = new(2048, 1, true, true, 2, false);
    public static RenderQuality Medium { get; } = new(1024, 4, false, false, 4, false);

    /// <summary>For machines that have no graphics card worth the name: 50 frames a second on eight processor cores.</summary>
    public static RenderQuality Low { get; } = new(1024, 4, false, false, 0, true);
}
