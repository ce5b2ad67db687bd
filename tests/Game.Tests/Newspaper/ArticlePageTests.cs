using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that everything that the newspaper can print fits on its page.</summary>
public class ArticlePageTests : GameTest
{
    const float Tolerance = 0.1f;           // canvas units

    static readonly LineProvider lines = new();

    readonly ArticlePage page;
    readonly ArticleDisplayManager articles;

    public ArticlePageTests()
    {
        InputPlayer.Load("content/input/actions.json");
        Task.WhenAll(CMSManager.BuildCMSTree(), DialogueScripts.InitAsync()).Wait();
        AddMissingSnippets();

        var sheet = new NewspaperSheet();
        World.Add(new Canvas { Children = [sheet] });
        page = sheet.GetInChildren<ArticlePage>()!;
        articles = page.Get<ArticleDisplayManager>()!;
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_article_fits_on_the_page_beside_the_longest_other_one(string language)
    {
        SetLanguage(language);
        string[] frontPages = FindNodes("News_"), columns = FindNodes("Side_");
        string longestFrontPage = frontPages.MaxBy(GetLength)!, longestColumn = columns.MaxBy(GetLength)!;

        var editions = frontPages.Select(node => (node, longestColumn))
            .Concat(columns.Select(node => (longestFrontPage, node)));
        Assert.All(editions, edition => Assert.True(Fits(edition.Item1, edition.Item2), language));
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Short_articles_are_printed_so_large_that_they_leave_little_of_the_page_empty(string language)
    {
        SetLanguage(language);
        Fits(FindNodes("News_").MinBy(GetLength)!, FindNodes("Side_").MinBy(GetLength)!);
        Assert.InRange(page.FreeHeight, 1, page.Height / 4);
    }

    static string[] FindNodes(string prefix) =>
        [.. DialogueScripts.Project.NodeNames.Where(node => node.StartsWith(prefix, StringComparison.Ordinal))];

    static int GetLength(string node) =>
        DialogueScripts.Project.GetLineIds(node).Sum(static id => lines.GetLocalizedLine(id, []).Text.Length);

    /// <summary>Adds a snippet for each article that has none yet.</summary>
    static void AddMissingSnippets()
    {
        var known = CMSManager.GetAtomsOfType<DialogSnippet>().Select(static snippet => snippet.nodeName);
        var newspaper = CMSManager.Get<Character>("char_Newspaper");
        var missing = DialogueScripts.Project.NodeNames.Except(known)
            .Select(node => new DialogSnippet { name = node, character = newspaper });
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, .. missing]);
    }

    bool Fits(string frontPage, string column)
    {
        GameState.SetString("MainNode", frontPage);
        GameState.SetString("SecondNode", column);
        articles.UpdateDisplay();

        var last = (UIObject)page.Children[^1];
        return last.LocalPosition.Y + last.Rectangle.Y > page.Rectangle.Y - Tolerance;
    }
}
