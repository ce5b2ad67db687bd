using Engine;
using Framework;

namespace Game;

/// <summary>The commands of dialogue scripts that hide and show the screen of the present scene.</summary>
public static class HudCommands
{
    /// <summary>
    /// Fades the current screen out for a scene of the story. It returns at the latest when the dialogue is over.
    /// </summary>
    [DialogueCommand]
    public static void HideGameplayUI()
    {
        UIManager.HideScreen();
        DialogManager.onDialogComplete -= BringScreenBack;
        DialogManager.onDialogComplete += BringScreenBack;
    }

    /// <summary>Fades the screen of a shop day in again, while visitors come and until the shop closes.</summary>
    [DialogueCommand]
    public static void ShowGameplayUI()
    {
        bool isOpen = Location.Current?.currentState
            is >= LocationStateType.BeforeVisitorPhase and <= LocationStateType.BeforeClosingPhase;
        if (isOpen && UIManager.currentLocalUIManager is LocationUIManager) BringScreenBack();
    }

    static void BringScreenBack()
    {
        DialogManager.onDialogComplete -= BringScreenBack;
        UIManager.BringScreenBack();
    }
}
