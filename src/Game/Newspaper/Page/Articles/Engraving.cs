using Engine;
using Framework;

namespace Game;

/// <summary>An asset for a picture that the newspaper prints beside certain articles of its front page.</summary>
public sealed class Engraving : Asset
{
    public required Picture picture;
    public required DialogSnippet[] articles;

    /// <summary>Returns the picture for the article with a node of the dialogue scripts, or null.</summary>
    public static Picture? FindPicture(string nodeName) => CMSManager.GetAtomsOfType<Engraving>()
        .FirstOrDefault(engraving => engraving.articles.Any(article => article.nodeName == nodeName))
        ?.picture;
}
