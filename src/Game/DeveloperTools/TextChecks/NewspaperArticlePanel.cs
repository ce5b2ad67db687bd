using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that lets the newspaper print any two articles together. Left Ctrl+M turns to the next article of the
/// front page, and with left Shift to that of the column.
/// </summary>
public sealed class NewspaperArticlePanel : DeveloperPanel
{
    public NewspaperArticlePanel() : base("Articles")
    {
        Window.Anchor = Anchors.BottomRight;
        AddPicker("Front page", ArticleDisplayManager.MainNode, isMainNode: true);
        AddPicker("Column", ArticleDisplayManager.SecondNode, isMainNode: false);
    }

    void AddPicker(string caption, string variable, bool isMainNode) =>
        AddDropDown(caption, [], static _ => { }).Add(new NewspaperArticlesDropDown(variable, isMainNode)
        {
            character = CMSManager.Get<Character>("char_Newspaper"),
            isOverflowing = static () =>
                UIManager.GetScreen<NewspaperUIManager>().GetInChildren<ArticlePage>()!.IsOverflowing,
        });
}
