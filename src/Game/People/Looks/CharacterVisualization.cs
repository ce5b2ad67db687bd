using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Turns a generated look into the body of one character: sets up rig and animations, colours the body parts, and
/// batches them into a single skinned mesh.
/// </summary>
public sealed class CharacterVisualization(CharacterVisStack stack, AnimatedCharacter character)
{
    const string RigObjectName = "Armature";

    readonly List<BodyPartInstance> parts = [];
    BatchedMesh? batchedMesh;

    /// <summary>The look from which the character is built.</summary>
    public CharacterVisStack Stack => stack;

    public AnimatedCharacter Character => character;

    /// <summary>The character's animated body, a child of its root object.</summary>
    public Person Body { get; } = character.Object.GetInChildren<Person>()!;

    /// <summary>The character's body parts with their present colours, in the order of the look.</summary>
    public IReadOnlyList<BodyPartInstance> Parts => parts;

    /// <summary>
    /// The name by which dialogue scripts call the character: a story character's own, or for somebody who stands in a
    /// scene that of the scene's object. Other visitors have none.
    /// </summary>
    string? SpeakerName => stack.template?.Char?.CharacterName ?? character.NameInScene;

    /// <summary>Builds the character. Its mesh follows a few frames later, and only if there is a window.</summary>
    public void Init()
    {
        SetupRig();
        UpdateAnimation();
        Show();
        if (SpeakerName is { Length: > 0 } speaker) AddDialogBubble(speaker);
    }

    public void SetWalkAnimation(AnimationClip clip) => Body.Animator.OverrideClip(Person.WalkState, clip);
    public void SetBrowseAnimation(AnimationClip clip) => Body.Animator.OverrideClip(Person.BrowseState, clip);

    /// <summary>Batches the body parts into a new mesh, after the colour of one of them has changed.</summary>
    public void RebuildMesh() => batchedMesh?.Rebuild();

    /// <summary>Lets the character speak with a bubble over the head, where a dialogue asks for that.</summary>
    void AddDialogBubble(string speaker)
    {
        var head = new SetToBonePositionOnEnable();
        var bubble = new LocalDialogBubble();
        var view = new LocalDialogView(bubble, head) { characterName = speaker, listenToMainDialog = true };
        character.Object.Add(new SceneObject("dialogue bubble") { Components = [head, bubble, view] });
    }

    void SetupRig()
    {
        if (stack.rig is null) return;

        Body.Add(new SceneObject(RigObjectName) { Components = [new RigInfo(stack.rig)] });
    }

    void UpdateAnimation()
    {
        if (stack.walkAnimation is null) return;

        Body.LocalScale = new(stack.avatar?.size ?? 1);
        SetWalkAnimation(stack.walkAnimation);
    }

    void Show()
    {
        if (stack.rig is not null) Body.LocalScale *= new Vector3(1, stack.height, 1);
        parts.AddRange(stack.bodyParts.Select(static added => new BodyPartInstance(added.prefab!)));

        // The order decides which random numbers each part draws for its colours.
        foreach (var part in Enumerable.Reverse(parts))
        {
            if (!part.Prefab.MayBeBatched) part.Instantiate(this);
        }
        foreach (var part in parts)
        {
            if (part.Prefab.MayBeBatched) part.ApplyBatchedColours(this);
        }

        batchedMesh = new(Body, parts);
        character.Object.Add(batchedMesh);
        Body.Animator.Rebind();
    }
}
