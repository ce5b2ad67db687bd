using System.Numerics;

namespace Engine;

/// <summary>A UI element that shows a texture or a camera's render target, stretched over its rectangle.</summary>
public class RawImage : UIObject
{
    // Render targets store their bottom row first, uploaded bitmaps their top row.
    static readonly Vector4 renderTargetUvRect = new(0, 0, 1, 1), textureUvRect = new(0, 1, 1, 0);

    public RawImage(string name = "") : base(name) => IsHitTarget = true;

    public Texture? Texture { get; set => SetAndRedraw(ref field, value); }

    /// <summary>The render target to show. Takes precedence over <see cref="Texture"/>.</summary>
    public RenderTarget? Target { get; set => SetAndRedraw(ref field, value); }

    /// <summary>The tint that the texture's colours are multiplied by.</summary>
    public Colour Colour { get; set => RedrawIfChanged(ref field, value); } = Colour.White;

    protected internal override void Draw(UIBatcher batcher)
    {
        if (Target is not null) batcher.DrawTexture(Target.ColourTextures[0], Rectangle, renderTargetUvRect, Colour);
        else if (Texture is not null) batcher.DrawTexture(Texture, Rectangle, textureUvRect, Colour);
    }
}
