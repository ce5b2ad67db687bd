namespace Engine;

/// <summary>A rectangle of one colour.</summary>
public class Flat(string name = "") : UIObject(name)
{
    public Colour Colour { get; set { if (field == value) return; field = value; Redraw(); } } = Colour.Black;

    protected internal override void Draw(Painter painter)
    {
        if (Colour.A > 0) painter.DrawFlat(Rectangle, Colour);
    }
}
