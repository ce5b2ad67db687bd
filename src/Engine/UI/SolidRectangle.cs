namespace Engine;

/// <summary>A rectangle of one colour.</summary>
public class SolidRectangle(string name = "") : UIObject(name)
{
    public Colour Colour { get; set { if (field == value) return; field = value; RequestRedraw(); } } = Colour.Black;

    protected internal override void Draw(UIBatcher painter)
    {
        if (Colour.A > 0) painter.DrawSolid(Rectangle, Colour);
    }
}
