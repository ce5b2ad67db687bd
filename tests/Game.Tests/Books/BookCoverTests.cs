using Framework;
using Xunit;

namespace Game.Tests;

public sealed class BookCoverTests : GameTest
{
    [Theory]
    [InlineData("covers/crime-3", "attribute_LockedRoom")]          // a keyhole
    [InlineData("covers/fact-3", "attribute_Diagrams")]             // a drawing with numbers
    public async Task A_cover_shows_nothing_that_the_book_lacks(string picture, string attribute)
    {
        await CMSManager.BuildCMSTree();
        var cover = new BookCover(height: 100);

        var books = CMSManager.GetAtomsOfType<BookProfile>().Where(book =>
        {
            cover.Show(book, book.mainGenres[0]);
            return cover.Picture?.Name == picture;
        }).ToList();

        Assert.NotEmpty(books);
        Assert.All(books, book => Assert.Contains(attribute, book.tags.Select(static tag => tag.name)));
    }
}
