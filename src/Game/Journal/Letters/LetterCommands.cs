using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands about letters to the player, and clues. Each waits until the player has closed all pop-ups.
/// </summary>
public static class LetterCommands
{
    /// <summary>Shows a letter to the player.</summary>
    [DialogueCommand]
    public static IEnumerator OpenLetter([NameOf<Letter>] string letterPath)
    {
        if (!CMSManager.TryFindOrWarn<Letter>("letter", letterPath, out var letter)) yield break;

        letter.Open();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Delivers a letter to the player.</summary>
    [DialogueCommand]
    public static IEnumerator ReceiveLetter([NameOf<Letter>] string letterPath)
    {
        if (!CMSManager.TryFindOrWarn<Letter>("letter", letterPath, out var letter)) yield break;

        letter.Receive();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Gives a clue to the player, unless it was found before.</summary>
    [DialogueCommand]
    public static IEnumerator FindClue([NameOf<Clue>] string cluePath)
    {
        if (!CMSManager.TryFindOrWarn<Clue>("clue", cluePath, out var clue)) yield break;

        clue.Receive();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }
}
