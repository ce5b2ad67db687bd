using System.Numerics;

namespace Engine;

/// <summary>Shows a texture as it is: a photograph, or what a camera draws into a target.</summary>
public class RawImage : UIObject
{
    public RawImage(string name = "") : base(name) => IsHitTarget = true;

    public Texture? Texture { get; set { field = value; RequestRedraw(); } }

    /// <summary>What is drawn lies the other way up in memory than what was painted.</summary>
    public RenderTarget? Target { get; set { field = value; RequestRedraw(); } }

    public Colour Colour { get; set { if (field == value) return; field = value; RequestRedraw(); } } = Colour.White;

    protected internal override void Draw(UIBatcher painter)
    {
        if (Target is not null) painter.DrawTexture(Target.ColourTextures[0], Rectangle, new Vector4(0, 0, 1, 1), Colour);
        else if (Texture is not null) painter.DrawTexture(Texture, Rectangle, new Vector4(0, 1, 1, 0), Colour);
    }
}
