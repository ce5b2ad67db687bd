using System.Collections;
using Engine;

namespace Game;

// Event and toggle assets.
public static partial class DialogueCommands
{
    /// <summary>The name of the toggle that keeps visitors from speaking to the player.</summary>
    const string BlockingToggle = "toggle_IsMainDialogBlocking True False";

    /// <summary>Fires an event asset, if content has it.</summary>
    [DialogueCommand]
    public static void InvokeEvent(string eventPath) => ScriptableEvent.TryInvoke(eventPath);

    /// <summary>Waits until an event asset next fires.</summary>
    [DialogueCommand]
    public static IEnumerator AwaitEvent(string eventPath)
    {
        if (TryFindOrWarn<ScriptableEvent>("event", eventPath, out var awaited)) yield return awaited.Await();
    }

    /// <summary>Switches a toggle asset on or off, if content has it.</summary>
    [DialogueCommand]
    public static void SetToggle(string togglePath, bool value)
    {
        if (CMSManager.TryGetFirstByPath<ScriptableToggle>(togglePath, out var toggle)) toggle.SetState(value);
    }

    /// <summary>Keeps visitors from speaking to the player, at most until the dialogue is over.</summary>
    [DialogueCommand]
    public static void DisableInteraction() => SetToggle(BlockingToggle, true);

    /// <summary>Lets visitors speak to the player again.</summary>
    [DialogueCommand]
    public static void EnableInteraction() => SetToggle(BlockingToggle, false);
}
