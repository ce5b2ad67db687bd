using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the assets that are the journal's pages, in book order. Each kind of page has a class of its own,
/// which creates the <see cref="JournalPage"/> and can hold what the page is about.
/// </summary>
public abstract class JournalPageTemplate : Asset, IContentAtomQuery
{
    public required JournalChapter chapter;

    /// <summary>Whether the player can turn to the page. Until then it is skipped.</summary>
    public Conditional _isAvailable = new();

    // Seconds in which one half of the page appears and disappears while a leaf is turned.
    public float fadeInDuration = 0.05f, fadeOutDuration = 0.05f;

    // The paper of the left and right half, and the colours with which it is dyed.
    public Picture leftTexture = "book-page-left", rightTexture = "book-page-right";
    public Colour leftColor = Colour.White, rightColor = Colour.White;

    /// <summary>Whether the page lists the challenges that name it.</summary>
    public virtual bool ShowsChallenges => false;

    /// <summary>Creates the page in the book. Called once, when the UI is created.</summary>
    public abstract JournalPage CreatePage();

    public void SetupQuery(CMSDataTree root) => root.Enqueue(this, typeof(JournalPageTemplate));
}
