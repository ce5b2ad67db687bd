using Framework;

namespace Game;

/// <summary>Describes a visitor's sale sequence by tags, to choose the text that fits it.</summary>
public static class SaleTags
{
    /// <summary>
    /// Adds the tags of a sale sequence to a situation: the kind of visitor, its archetypes and, once a book sale test
    /// has come to a result, the genre.
    /// </summary>
    public static LocaTagRequest AddSale(this LocaTagRequest request, SaleContext context)
    {
        request.AddVisitor(context.Template);
        return context.LastTest is BookSaleTestBase ? request.Add(context.Genre) : request;
    }
}
