using Engine;

namespace Game;

/// <summary>An asset that is a chapter of the journal. Its tab shows once it has a page that the player may see.</summary>
public sealed class JournalChapter : Asset
{
    public required LocalizedString title;
    public required Picture icon;
}
