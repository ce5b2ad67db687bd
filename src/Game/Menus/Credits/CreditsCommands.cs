using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>The command with which a dialogue shows the credits.</summary>
public static class CreditsCommands
{
    /// <summary>Opens the credits and waits until they have ended or been closed.</summary>
    [DialogueCommand]
    public static IEnumerator ShowCredits()
    {
        UIManager.GetScreen<CreditsScreen>().Open();
        yield return new Until(static () => !UIManager.GetScreen<CreditsScreen>().Active);
    }
}
