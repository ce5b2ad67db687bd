using System.Collections;
using Engine;

namespace Game;

/// <summary>
/// Shows a character who stands in a scene instead of visiting. The character is generated whenever this component is
/// enabled, and removed when it is disabled. Only the body stays, because other components work on its animator. Like a
/// model, the character faces against the object's forward axis. Lines of dialogues that are spoken by the object's name
/// appear over the head.
/// </summary>
public sealed class CharacterSceneVisualization : Component, IContentComponent
{
    /// <summary>The kind of visitor whose look the character has, or null if the local steps say all of it.</summary>
    public VisitorTemplate? visitorTemplate;

    /// <summary>The seed of the character's look, or 0 for a new look each time.</summary>
    public int seed;

    /// <summary>Steps that are applied before the look template. Their keywords can block steps of it.</summary>
    public CharacterVisCollection[] localPreSteps = [];

    /// <summary>Steps that are applied after the look template.</summary>
    public CharacterVisCollection[] localPostSteps = [];

    /// <summary>The clips that play together while the character stands.</summary>
    public ClipName[] pose = ["idle"];

    /// <summary>
    /// Components of the scene that pin limbs of the character, or null for those on the same object. They are bound to
    /// each new body.
    /// </summary>
    public BodyPartIK[]? ikBodyParts;

    Person body = null!;            // inactive, and a child of the object, while nobody is to be seen

    public event Action? onSpawned;

    /// <summary>The root object of the character, or null while there is none.</summary>
    public SceneObject? myInstance { get; private set; }

    /// <summary>The animator of the character's body, or null while there is none.</summary>
    public Animator? animatorReference => myInstance?.Get<AnimatedCharacter>()!.animator;

    /// <summary>A coroutine that restarts the character's animations at the end of the frame.</summary>
    public IEnumerator RebindAnimator()
    {
        yield return new EndOfFrame();
        animatorReference?.Rebind();
    }

    protected override void OnCreated() => PutAway(VisitorPrefab.CreateBody());

    protected override void OnEnabled()
    {
        // Whoever only stands there must not change what happens in the game.
        var stack = new CharacterVisStack(seed == 0 ? Rng.PresentationSource.Next() : seed);
        stack.template = visitorTemplate;
        stack.standsInScene = true;

        foreach (var step in localPreSteps) step.TryApplyTo(stack);
        visitorTemplate?.VisualizationTemplate?.ApplyToStack(stack);
        foreach (var step in localPostSteps) step.TryApplyTo(stack);

        if (body.IsDestroyed) body = VisitorPrefab.CreateBody();        // with a look that failed
        myInstance = stack.SpawnAsObject(this, body);
        if (myInstance is null) return;

        myInstance.LocalAngles = new(0, 180, 0);
        body.Pose = [.. pose.Select(static clip => clip.Clip.Name)];
        body.Animator.Rebind();
        onSpawned.InvokeSafely(this);
    }

    protected override void OnDisabled()
    {
        body.Undress();
        PutAway(body);
        myInstance?.Destroy();
        myInstance = null;
    }

    /// <summary>Keeps a body out of sight until it gets the next look.</summary>
    void PutAway(Person person)
    {
        person.Active = false;
        body = Object.Add(person);
        person.GetInParents<BasePainterlyObject>()?.UpdateRendererCollection();
    }
}
