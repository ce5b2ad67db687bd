using Engine;
using Framework;

namespace Game;

/// <summary>Assembles the scene objects of visitors.</summary>
public static class VisitorBody
{
    const float MinSpeed = 1.3f, MaxSpeed = 1.42f;      // metres a second
    const float FootRadius = 0.05f;
    const float TapRadius = 0.36f;              // metres; a little more than a head, so that a finger finds it
    const float HatHeight = 0.32f;

    /// <summary>Creates and initializes a visitor with a look. Logs an error and returns null on failure.</summary>
    public static Visitor? Spawn(CharacterVisStack look, SceneObject parent)
    {
        var visitor = look.Spawn(parent, Create, created =>
        {
            created.Init(look.template!);
            if (look.template!.Char is { } character)
                ComponentSet.AddTo(created.Object, character.CharacterName);
        });
        visitor?.VisSpawned();
        return visitor;
    }

    /// <summary>Creates a visitor who can walk and be greeted. Its object is not in the world yet.</summary>
    public static Visitor Create(VisitorPrefab prefab)
    {
        var visitor = CreateWalker();
        visitor.canUseSteps = prefab.canUseSteps;

        var body = VisitorPrefab.AddBody(visitor, VisitorPrefab.CreateBody());
        visitor.BodyPartIks = [new() { limb = Limb.LeftHand }, new() { limb = Limb.RightHand }];
        visitor.Object.Add(prefab.canUseSteps
            ? new VisitorIKStepUp(body, visitor.pathFollower)
            : VisitorPrefab.CreateFootIK(body));
        foreach (var limb in visitor.BodyPartIks)
        {
            limb.animator = body.Animator;
            visitor.Object.Add(limb);
        }

        visitor.Object.Add(new FootstepPlayer(body.Animator));
        AddGreeting(visitor, body, prefab);
        return visitor;
    }

    /// <summary>
    /// Creates a visitor on a new scene object, with a collider, a path follower and its movement modules. The looks
    /// belong in child objects.
    /// </summary>
    static Visitor CreateWalker()
    {
        var visitor = new Visitor();
        var follower = visitor.pathFollower;
        follower.SetSpeed(Rng.Float(MinSpeed, MaxSpeed));

        PathFollowerModule[] modules =
        [
            new BoostModule(),
            visitor.rightOfWay,
            new AnimatorSpeedModule(visitor, follower),
            new SmoothTurnModule(),
            new FloorFollowerModule(),
        ];
        foreach (var module in modules) follower.AddModule(module);

        // Trigger volumes feel this collider. It is small, so that it catches no clicks while the visitor is hidden.
        var feet = new SphereCollider { Radius = FootRadius };

        // The modules come first, so that they have looked ahead when the visitor takes a step.
        _ = new SceneObject("visitor") { Components = [.. modules, follower, visitor, feet] };
        return visitor;
    }

    static void AddGreeting(Visitor visitor, Person body, VisitorPrefab prefab)
    {
        var bubble = new LocalDialogBubble();
        var greeting = new VisitorGreetingSystem(visitor, bubble)
        {
            onHello = prefab.onHello,
            onDuringRecommendation = prefab.onDuringRecommendation,
            onGoodbye = prefab.onGoodbye,
            bubbleShowTime = prefab.bubbleShowTime,
            clickDelayAfterShow = prefab.clickDelayAfterShow,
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
            navigatableConditional = IsInReach,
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

        // The focus passes over those in the shop, where it is for the offers.
        bool IsInReach() =>
            !DialogManager.IsDialogRunning && (!visitor.IsInShop || ControllerManager.IsUsingPointer);
    }
}
