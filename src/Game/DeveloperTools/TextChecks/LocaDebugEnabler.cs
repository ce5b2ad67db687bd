using Engine;
using Framework;

namespace Game;

/// <summary>
/// Opens and closes the windows of the text checks with left Ctrl and a key each. At most one of them is open.
/// </summary>
public sealed class LocaDebugEnabler : Component
{
    public Key localDialogKey = Key.J, snippetKey = Key.H, itemKey = Key.T, challengeKey = Key.W;

    /// <summary>Must hold for the keys to work.</summary>
    public Conditional canToggle = new LocaDebugModeEnabled();

    readonly LocaDebugLocalDialogWindow localDialogWindow = new();
    readonly LocaDebugDialogSnippetWindow snippetWindow = new();
    readonly LocaDebugItemPanel itemWindow = new();
    readonly LocaDebugChallengePanel challengeWindow = new();

    DeveloperPanel[] Windows => [localDialogWindow, snippetWindow, itemWindow, challengeWindow];

    protected override void OnCreated()
    {
        canToggle.Setup();
        foreach (var window in Windows) UIManager.DeveloperPanels.Add(window);
    }

    protected override void OnDestroyed() => canToggle.Dispose();

    protected override void OnUpdate()
    {
        if (!Keyboard.IsHeld(Key.LeftControl) || !canToggle.Evaluate()) return;

        if (Keyboard.WentDown(localDialogKey)) Toggle(localDialogWindow);
        else if (Keyboard.WentDown(snippetKey)) Toggle(snippetWindow);
        else if (Keyboard.WentDown(itemKey)) Toggle(itemWindow);
        else if (Keyboard.WentDown(challengeKey)) Toggle(challengeWindow);
    }

    void Toggle(DeveloperPanel window)
    {
        window.Toggle();
        if (!window.Active) return;

        foreach (var other in Windows)
        {
            if (other != window) other.Close();
        }
    }
}
