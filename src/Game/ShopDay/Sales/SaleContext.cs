namespace Game;

/// <summary>The state of one visitor's sale sequence, from the opening of its bubble to the closing.</summary>
public sealed class SaleContext
{
    public VisitorTemplate? Template { get; set; }
    public Visitor? Instance { get; set; }

    /// <summary>The number of books that the visitor has bought in this sale sequence.</summary>
    public int Count { get; set; }

    /// <summary>The genre of the sale sequence's current or last test.</summary>
    public Genre Genre { get; set; } = Genre.None;
}
