using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

// Objects of the scene and their animations, and the visitors.
public static partial class DialogueCommands
{
    [DialogueCommand]
    public static void SetAnimationBool(string objectName, string boolName, bool state)
    {
        if (TryFindAnimator(objectName, out var animator)) animator.Set(boolName, state);
    }

    [DialogueCommand]
    public static void SetAnimationInt(string objectName, string intName, int value)
    {
        if (TryFindAnimator(objectName, out var animator)) animator.Set(intName, value);
    }

    [DialogueCommand]
    public static void SetAnimationTrigger(string objectName, string triggerName)
    {
        if (TryFindAnimator(objectName, out var animator)) animator.SetTrigger(triggerName);
    }

    /// <summary>Removes all visitors of the running day from the scene.</summary>
    [DialogueCommand]
    public static void DespawnAllVisitors() => Location.Current?.DespawnAllVisitors();

    [DialogueCommand]
    public static void HideAllVisitors() => ShowVisitors(false);

    [DialogueCommand]
    public static void ShowAllVisitors() => ShowVisitors(true);

    static void ShowVisitors(bool show)
    {
        if (!Location.IsOnLocation) return;
        foreach (var visitor in World.GetAll<Visitor>()) visitor.HandleDisplay(show);
    }

    /// <summary>Finds the animator of the first active object with a name.</summary>
    static bool TryFindAnimator(string objectName, [NotNullWhen(true)] out Animator? animator)
    {
        animator = World.Find(objectName, activeOnly: true)?.Get<Animator>();
        return animator is not null;
    }
}
