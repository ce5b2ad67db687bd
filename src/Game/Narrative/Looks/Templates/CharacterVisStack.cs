using Engine;

namespace Game;

/// <summary>One generated look of a character: its body parts, colours, height and animations.</summary>
public sealed class CharacterVisStack
{
    public VisitorTemplate? template;

    /// <summary>Creates and initializes a visitor with this look. Logs an error and returns null on failure.</summary>
    public Visitor? SpawnAsVisitor(SceneObject parent) => throw new NotImplementedException();
}
