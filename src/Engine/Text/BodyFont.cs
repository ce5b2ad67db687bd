namespace Engine;

/// <summary>The font for all running text, in four weights.</summary>
public static class BodyFont
{
    /// <summary>The height of the body font's capital letters at font size 1.</summary>
    public const float CapHeight = 0.714f;

    [OutlivesRestart("fonts do not change")]
    static readonly Lazy<TypefaceFont> instance = new(static () => TypefaceFont.Find("OpenSans")!);

    public static TypefaceFont Instance => instance.Value;
}
