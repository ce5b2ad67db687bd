using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Starts requests for advice at the current place, and finds the books on the screen.</summary>
public static class TestAdvice
{
    public static RecommendationManager Manager => RecommendationManager.Instance!;

    /// <summary>The books on the page of bookcases that the advice screen shows.</summary>
    public static IEnumerable<BookInShelf> ShownBooks => World.GetAll<RecommendationSet>()[0]
        .Bookcases.Bookshelf.Shelves
        .SelectMany(static shelf => shelf.BooksInShelf)
        .Where(static book => book.ShouldBeVisible);

    /// <summary>Creates a visitor of a kind, and has them ask for a book of their favourite genre.</summary>
    /// <param name="isWanted">An optional test that the request must pass. Requests are drawn until one does.</param>
    public static GameHost AskForAdvice(
        this GameHost game, string visitorTemplate, Func<RecommendationRequest, bool>? isWanted = null)
    {
        var template = CMSManager.Get<VisitorTemplate>(visitorTemplate);
        var request = Enumerable.Range(0, 10_000)
            .Select(_ => new RecommendationRequest(template.GetInstance(template.preference01)!, template))
            .First(isWanted ?? (static _ => true));

        Manager.source = Location.Current!.VisitorSpawnerInstance!.CreateVisitor(template)!;
        Manager.source.animator.Set(Person.ANIMATOR_SEARCHING, true);
        Manager.RequestAndStart(request);
        return game.Play(0.5f);
    }

    /// <summary>Returns how well a shelved book answers the open request, from -1 to 1.</summary>
    public static float GetFit(this BookInShelf book) =>
        Manager.request!.mentionedBooks.Contains(book.GetProfile())
            ? -1
            : Manager.request.source.GetResultNormalized(book.GetProfile()!);

    /// <summary>Returns the middle of a book's spine in window pixels.</summary>
    public static Vector2 GetScreenPoint(this BookInShelf book) => book.GetViewportRect().Centre * Screen.Size;

    public static GameHost Click(this GameHost game, BookInShelf book)
    {
        SimulatedInput.MoveMouseTo(book.GetScreenPoint());
        game.Play(0.05f);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        return game.Play(0.05f);
    }
}
