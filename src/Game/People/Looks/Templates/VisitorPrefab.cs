using Engine;

namespace Game;

/// <summary>An asset from which the scene object of a character is made, before a look dresses it.</summary>
public sealed class VisitorPrefab : Asset
{
    /// <summary>Whether the visitor may be given paths with steps, and so lifts the feet onto them.</summary>
    public bool canUseSteps = true;

    // What the visitor and the player say when the player greets before, while and after the visitor browses.
    public GreetingState onHello = new();
    public GreetingState onDuringRecommendation = new();
    public GreetingState onGoodbye = new();

    /// <summary>The seconds for which the bubbles of a greeting stay.</summary>
    public float bubbleShowTime = 1;

    /// <summary>The seconds after a greeting until the visitor can be greeted again.</summary>
    public float clickDelayAfterShow = 0.5f;

    /// <summary>Creates a character who only stands in a scene. Its object is not in the world yet.</summary>
    /// <param name="person">The character's body, which wears no look and may be inactive.</param>
    /// <param name="limbs">Components of the scene that are to pin limbs of the character.</param>
    public AnimatedCharacter CreateSceneCharacter(Person person, List<BodyPartIK> limbs)
    {
        var character = new AnimatedCharacter { BodyPartIks = limbs };
        var root = new SceneObject(name) { Components = [character] };

        var body = AddBody(character, person);
        body.Active = true;
        root.Add(CreateFootIK(body));
        root.Add(new MovedLegs(body));
        foreach (var limb in limbs) limb.animator = body.Animator;
        return character;
    }

    /// <summary>Creates a body that wears no look, and does not move in step with others.</summary>
    public static Person CreateBody() => new(cycleOffset: Rng.PresentationSource.NextSingle());

    /// <summary>Gives a character an animated body, which its look is still to dress.</summary>
    public static Person AddBody(AnimatedCharacter character, Person body)
    {
        character.Object.Add(body);
        character.animator = body.Animator;
        character.Object.Add(new BoneProvider());
        return body;
    }

    public static VisitorIK CreateFootIK(Person body) => new(body) { offsetY = Person.AnkleHeight };
}
