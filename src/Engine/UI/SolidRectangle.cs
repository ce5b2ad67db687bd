namespace Engine;

/// <summary>A UI element that fills its rectangle with one colour.</summary>
public class SolidRectangle(string name = "") : UIObject(name)
{
    public Colour Colour { get; set => RedrawIfChanged(ref field, value); } = Colour.Black;

    protected internal override void Draw(UIBatcher batcher)
    {
        if (Colour.A > 0) batcher.DrawSolid(Rectangle, Colour);
    }
}
