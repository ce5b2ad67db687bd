using Engine;
using Framework;

namespace Game;

/// <summary>A diagnostic that writes the genre under the shelf cursor to the log when its button is pressed.</summary>
public sealed class InspectCurrentGenre : Component
{
    public static void Do()
    {
        if (BookInShelf.CurrentBookInShelf is { } book) Log.Message($"{book.Genre}");
    }

    protected override void OnUpdate()
    {
        if (InputPlayer.Instance![InputActionIds.InspectGenre].WentDown) Do();
    }
}
