using Engine;
using Framework;

namespace Game;

/// <summary>
/// Chooses the newspaper's two articles once a day, and prints them by playing their nodes of the dialogue scripts.
/// </summary>
public sealed class ArticleDisplayManager : NewspaperMember
{
    /// <summary>
    /// The variables with the nodes of the day's articles, which are the same after the run is loaded.
    /// </summary>
    public const string MainNode = "MainNode", SecondNode = "SecondNode";

    readonly DialogNodePlayer mainArticlePlayer, secondArticlePlayer;
    readonly SceneObject press = new("Newspaper press");       // always active, to print while the page is out of sight

    /// <param name="mainArticle">Shows the front page's article.</param>
    /// <param name="secondArticle">Shows the article of the column.</param>
    public ArticleDisplayManager(DialogueView mainArticle, DialogueView secondArticle)
    {
        mainArticlePlayer = CreatePlayer(mainArticle, DialogLayer.UIOnly);
        secondArticlePlayer = CreatePlayer(secondArticle, DialogLayer.Background);
    }

    /// <summary>Called when both articles have been printed, with the node of the front page's article.</summary>
    public Action<string>? onPrinted { get; init; }

    public override void UpdateData()
    {
        Choose(mainArticlePlayer, MainNode, "main");
        Choose(secondArticlePlayer, SecondNode, "secondary");
    }

    public override void UpdateDisplay()
    {
        if (GameState.GetString(MainNode) == "" || GameState.GetString(SecondNode) == "")
        {
            Log.Warning("One of the referenced snippets is null Trying to fix this by updating the data.");
            UpdateData();
        }

        mainArticlePlayer.PlayNode(GameState.GetString(MainNode));
        secondArticlePlayer.PlayNode(GameState.GetString(SecondNode));
        onPrinted?.Invoke(GameState.GetString(MainNode));
    }

    protected override void OnCreated() => World.Add(press);
    protected override void OnDestroyed() => press.Destroy();

    static void Choose(DialogNodePlayer player, string variable, string article)
    {
        if (player.TryGetNode(out var snippet)) GameState.SetString(variable, snippet.nodeName);
        else Log.Warning($"Could not find a {article} snippet for dialogue, reusing the previous one.");
    }

    DialogNodePlayer CreatePlayer(DialogueView article, DialogLayer layer)
    {
        var runner = DialogueScripts.CreateRunner(article);
        var player = new DialogNodePlayer
        {
            character = CMSManager.Get<Character>("char_Newspaper"),
            _dialogueRunnerOverride = runner,
            dialogLayer = layer,
        };
        press.Add(runner);
        press.Add(player);
        return player;
    }
}
