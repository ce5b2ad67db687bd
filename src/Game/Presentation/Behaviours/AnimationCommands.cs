/*
 * Lets dialogue drive animators by object name: each command looks up its animator through
 * TryFindAnimator and hands it one value or trigger, or does nothing if the lookup fails.
 */
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Game;

/// <summary>Dialogue commands about the animations of the scene's objects.</summary>
public static class AnimationCommands
{
    [DialogueCommand]
    public static void SetAnimationBool(
        [AnimatedObjectName] string objectName, [AnimationParameterName] string boolName, bool state)
    {
        if (TryFindAnimator(objectName, out var animator)) animator.Set(boolName, state);
    }

    [DialogueCommand]
    public static void SetAnimationInt(
        [AnimatedObjectName] string objectName, [AnimationParameterName] string intName, int value)
    {
        // For a ClipLayer parameter with three clips, 1 picks the first and 4 the first again,
        // while 0 picks none.
        if (TryFindAnimator(objectName, out var animator)) animator.Set(intName, value);
    }

    [DialogueCommand]
    public static void SetAnimationTrigger(
        [AnimatedObjectName] string objectName, [AnimationParameterName] string triggerName)
    {
        if (TryFindAnimator(objectName, out var animator)) animator.SetTrigger(triggerName);
    }

    /// <summary>Finds the animator at or below the first active object with a name.</summary>
    static bool TryFindAnimator(string objectName, [NotNullWhen(true)] out Animator? animator)
    {
        // The search goes below the object because a character's animator sits on its body, a
        // child object. If the object found has no animator, others with the same name are not
        // tried.
        animator = World.Find(objectName, activeOnly: true)?.GetInChildren<Animator>();
        return animator is not null;
    }
}
