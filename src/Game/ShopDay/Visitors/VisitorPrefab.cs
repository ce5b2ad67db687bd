using Engine;
using Framework;

namespace Game;

/// <summary>An asset from which the scene object of a character is made, before a look dresses it.</summary>
public sealed class VisitorPrefab : Asset
{
    const float TapRadius = 0.36f;              // metres; a little more than a head, so that a finger finds it
    const float HatHeight = 0.32f;

    /// <summary>Whether the visitor may be given paths with steps, and so lifts the feet onto them.</summary>
    public bool canUseSteps = true;

    // What the visitor and the player say when the player greets before, while and after the visitor browses.
    public VisitorGreetingSystem.GreetingState onHello = new();
    public VisitorGreetingSystem.GreetingState onDuringRecommendation = new();
    public VisitorGreetingSystem.GreetingState onGoodbye = new();

    /// <summary>The seconds for which the bubbles of a greeting stay.</summary>
    public float bubbleShowTime = 1;

    /// <summary>The seconds after a greeting until the visitor can be greeted again.</summary>
    public float clickDelayAfterShow = 0.5f;

    /// <summary>Creates a visitor who can walk and be greeted. Its object is not in the world yet.</summary>
    public Visitor CreateVisitor()
    {
        var visitor = VisitorBody.Create();
        visitor.canUseSteps = canUseSteps;

        var body = AddBody(visitor);
        visitor.BodyPartIks = [new() { limb = Limb.LeftHand }, new() { limb = Limb.RightHand }];
        visitor.Object.Add(canUseSteps ? new VisitorIKStepUp(body, visitor.pathFollower) : CreateFootIK(body));
        foreach (var limb in visitor.BodyPartIks)
        {
            limb.animator = body.Animator;
            visitor.Object.Add(limb);
        }

        visitor.Object.Add(new FootstepPlayer(body.Animator));
        AddGreeting(visitor, body);
        return visitor;
    }

    /// <summary>Creates a character who only stands in a scene. Its object is not in the world yet.</summary>
    /// <param name="limbs">Components of the scene that are to pin limbs of the character.</param>
    public AnimatedCharacter CreateSceneCharacter(List<BodyPartIK> limbs)
    {
        var character = new AnimatedCharacter { BodyPartIks = limbs };
        var root = new SceneObject(name) { Components = [character] };

        var body = AddBody(character);
        root.Add(CreateFootIK(body));
        foreach (var limb in limbs) limb.animator = body.Animator;
        return character;
    }

    static Person AddBody(AnimatedCharacter character)
    {
        var body = character.Object.Add(new Person(cycleOffset: Rng.Float()));
        character.animator = body.Animator;
        character.Object.Add(new BoneProvider());
        return body;
    }

    static VisitorIK CreateFootIK(Person body) => new(body) { offsetY = Person.AnkleHeight };

    void AddGreeting(Visitor visitor, Person body)
    {
        var bubble = new LocalDialogBubble();
        var greeting = new VisitorGreetingSystem(visitor, bubble)
        {
            onHello = onHello,
            onDuringRecommendation = onDuringRecommendation,
            onGoodbye = onGoodbye,
            bubbleShowTime = bubbleShowTime,
            clickDelayAfterShow = clickDelayAfterShow,
        };
        var capsule = new CapsuleCollider { Radius = TapRadius };
        var heightAdjust = new ColliderHeightAdjust(capsule, body.Animator)
        {
            boneName = RigInfo.HeadTop,
            headroom = HatHeight,
        };
        var focus = new NavigatableElement3D
        {
            collider = capsule,
            onSubmit = new(greeting.OnClicked),
            InteractionInfo = new()
            {
                SubmitVerb = Text.Key("Greeting_Verb"), CancelVerb = Text.None, ShowInOutline = true,
            },
        };

        visitor.Object.Add(new SceneObject("greeting")
        {
            Components = [capsule, heightAdjust, focus, new SelectableObject(), greeting],
            Children = [new("bubble anchor") { Components = [new SetToBonePositionOnEnable(), bubble] }],
        });
    }
}
