using Engine;

namespace Game;

/// <summary>The component on the root object of a character whose body was generated from a look.</summary>
public class AnimatedCharacter : Component
{
    /// <summary>The animator of the character's body. It is set before the character enters the world.</summary>
    public Animator animator = null!;
}
