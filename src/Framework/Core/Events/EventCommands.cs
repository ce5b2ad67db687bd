using System.Collections;
using Engine;

namespace Framework;

/// <summary>Dialogue commands about event and toggle assets.</summary>
public static class EventCommands
{
    /// <summary>Fires an event asset, if content has it.</summary>
    [DialogueCommand]
    public static void InvokeEvent([NameOf<ScriptableEvent>] string eventPath) => ScriptableEvent.TryInvoke(eventPath);

    /// <summary>Waits until an event asset next fires.</summary>
    [DialogueCommand]
    public static IEnumerator AwaitEvent([NameOf<ScriptableEvent>] string eventPath)
    {
        if (CMSManager.TryFindOrWarn<ScriptableEvent>("event", eventPath, out var awaited))
            yield return awaited.Await();
    }

    /// <summary>Switches a toggle asset on or off, if content has it.</summary>
    [DialogueCommand]
    public static void SetToggle([NameOf<ScriptableToggle>] string togglePath, bool value)
    {
        if (CMSManager.TryGetFirstByPath<ScriptableToggle>(togglePath, out var toggle)) toggle.SetState(value);
    }
}
