namespace Engine;

/// <summary>What a level of quality leaves out or shrinks.</summary>
/// <param name="ShadowMap">Its width in dots.</param>
/// <param name="ShadowEvery">Frames from one shadow map to the next.</param>
/// <param name="Mirror">Puddles show the world at this part of its size; at 0 they show the sky alone.</param>
/// <param name="InSteps">Only what moves is drawn in every frame, and the world behind it bit by bit.</param>
public sealed record Quality(int ShadowMap, int ShadowEvery, bool HasSoftShadows, bool HasNooks, int Mirror, bool InSteps)
{
    /// <summary>How many dots are drawn for each pixel of the window, in width and in height. Pictures that are painted in steps have one.</summary>
    public float Scale { get; init; } = 1;

    /// <summary>Softens the stair steps along edges.</summary>
    public bool IsSmooth { get; init; } = true;

    public static Quality High { get; } = new(2048, 1, true, true, 2, false);
    public static Quality Medium { get; } = new(1024, 4, false, false, 4, false);

    /// <summary>For machines that have no graphics card worth the name: 50 frames a second on eight processor cores.</summary>
    public static Quality Low { get; } = new(1024, 4, false, false, 0, true);
}
