using Engine;
using Framework;

namespace Game;

/// <summary>An asset that is a chapter of the journal. It has a tab once the player may see a page of it.</summary>
public sealed class JournalChapter : Asset
{
    public required LocalizedString title;
    public required Picture icon;
}
