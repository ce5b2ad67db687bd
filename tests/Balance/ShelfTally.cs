using Game;

namespace Balance;

/// <summary>How hard it is to advise an ordinary visitor from a number of shelved books.</summary>
sealed class ShelfTally
{
    int requests, books, selling, delighting, booksOfGenre, sellingOfGenre;

    public static void PrintHead(TextWriter output) =>
        output.WriteLine($"{"books",-8}{"sell",8}{"delight",10}{"a random one sells",22}{"one of the genre",20}");

    /// <param name="genre">The genre that the visitor has looked for.</param>
    public void Add(BookTasteProfileInstance taste, Genre genre, List<BookProfile> shelved)
    {
        var fitting = shelved.FindAll(book => taste.GetResultNormalized(book) >= 0);
        requests++;
        books += shelved.Count;
        selling += fitting.Count;
        delighting += fitting.Count(book => taste.GetResultNormalized(book) >= 0.5f);
        booksOfGenre += shelved.Count(book => book.mainGenres.Contains(genre));
        sellingOfGenre += fitting.Count(book => book.mainGenres.Contains(genre));
    }

    public void Print(int size, TextWriter output) => output.WriteLine(
        $"{size,-8}{(double)selling / requests,8:0.0}{(double)delighting / requests,10:0.0}"
        + $"{100.0 * selling / books,20:0} %{100.0 * sellingOfGenre / booksOfGenre,18:0} %");
}
