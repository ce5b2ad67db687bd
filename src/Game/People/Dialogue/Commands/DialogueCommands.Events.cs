using System.Collections;
using Engine;
using Framework;

namespace Game;

// Event and toggle assets.
public static partial class DialogueCommands
{
    /// <summary>The name of the toggle that keeps the player from acting, besides the dialogue box.</summary>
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

    /// <summary>
    /// Hides the HUD and the visitors' offers and keeps visitors from speaking, also while the dialogue box is hidden.
    /// The end of the dialogue undoes it.
    /// </summary>
    [DialogueCommand]
    public static void DisableInteraction() => SetToggle(BlockingToggle, true);

    /// <summary>Undoes <see cref="DisableInteraction"/>.</summary>
    [DialogueCommand]
    public static void EnableInteraction() => SetToggle(BlockingToggle, false);
}
