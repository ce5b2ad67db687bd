using System.Collections;
using Engine;
using Framework;

namespace Game;

// Letters to the player, and clues. Each command waits until the player has closed all pop-ups.
public static partial class DialogueCommands
{
    /// <summary>Shows a letter to the player.</summary>
    [DialogueCommand]
    public static IEnumerator OpenLetter(string letterPath)
    {
        if (!TryFindOrWarn<Letter>("letter", letterPath, out var letter)) yield break;

        letter.Open();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Delivers a letter to the player.</summary>
    [DialogueCommand]
    public static IEnumerator ReceiveLetter(string letterPath)
    {
        if (!TryFindOrWarn<Letter>("letter", letterPath, out var letter)) yield break;

        letter.Receive();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    /// <summary>Gives a clue to the player, unless it was found before.</summary>
    [DialogueCommand]
    public static IEnumerator FindClue(string cluePath)
    {
        if (!TryFindOrWarn<Clue>("clue", cluePath, out var clue)) yield break;

        clue.Receive();
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }
}
