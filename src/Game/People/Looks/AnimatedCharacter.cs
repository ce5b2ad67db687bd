using Engine;

namespace Game;

/// <summary>The component on the root object of a character whose body was generated from a look.</summary>
public class AnimatedCharacter : Component
{
    /// <summary>The character's look as it was built, or null if the character was not spawned from a look.</summary>
    public CharacterVisualization? characterVisualization;

    /// <summary>The animator of the character's body. It is set before the character enters the world.</summary>
    public Animator animator = null!;

    /// <summary>The components that pin the character's hands or feet to targets.</summary>
    public List<BodyPartIK> BodyPartIks = [];

    /// <summary>The name by which dialogue scripts call somebody who is no story character, or null.</summary>
    public virtual string? NameInScene => Object.Parent?.Name;

    public void SetCharacterVisualization(CharacterVisualization visualization) =>
        characterVisualization = visualization;

    /// <summary>Replaces clips of the character's animator, given the new clip for each animation state.</summary>
    public void SetAnimator(IReadOnlyDictionary<ClipName, ClipName> clips)
    {
        foreach (var (original, clip) in clips) animator.OverrideClip(original.Clip.Name, clip.Clip);
    }

    public void SetWalkAnimation(AnimationClip clip) => characterVisualization?.SetWalkAnimation(clip);
    public void SetBrowseAnimation(AnimationClip clip) => characterVisualization?.SetBrowseAnimation(clip);
}
