namespace Engine;

/// <summary>What is done about stair steps along edges in the finished picture.</summary>
public enum Smoothing { None, Soften, Trace }

/// <summary>What a level of quality leaves out or shrinks.</summary>
/// <param name="ShadowMap">Its width in dots; at 0 nothing casts a shadow.</param>
/// <param name="ShadowEvery">Frames from one shadow map to the next.</param>
/// <param name="Mirror">Puddles show the world at this part of its size; at 0 they show the sky alone.</param>
/// <param name="InSteps">Only what moves is drawn in every frame, and the world behind it bit by bit, with one dot for each of its target.</param>
public sealed record Quality(int ShadowMap, int ShadowEvery, bool HasSoftShadows, bool HasNooks, int Mirror, bool InSteps)
{
    public Smoothing Smoothing { get; init; } = Smoothing.Soften;

    public static Quality High { get; } = new(2048, 1, true, true, 2, false);
    public static Quality Medium { get; } = new(1024, 4, false, false, 4, false);

    /// <summary>For machines that have no graphics card worth the name: 50 frames a second on eight processor cores.</summary>
    public static Quality Low { get; } = new(1024, 4, false, false, 0, true);
}
