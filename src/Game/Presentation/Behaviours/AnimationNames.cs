using Engine;
using Framework;

namespace Game;

/// <summary>Says that a parameter of a dialogue command takes the name of an object that has an animator.</summary>
public sealed class AnimatedObjectNameAttribute : NameAttribute
{
    public override string Subject => "animated object";
    public override IEnumerable<string> Defined => GameDefinition.Current.GetObjectNames();

    // The animator of a character is that of the body, which is an object below.
    public override IEnumerable<string> Present => World.GetAll<Animator>(activeOnly: true)
        .SelectMany(static animator => new[] { animator.Object, animator.Object.Parent })
        .OfType<SceneObject>()
        .Select(static animated => animated.Name);
}

/// <summary>
/// Says that a text takes the name of an animation parameter or trigger. Each gesture is a trigger, and content adds
/// parameters with a <see cref="ClipLayer"/>.
/// </summary>
public sealed class AnimationParameterNameAttribute : NameAttribute
{
    public override string Subject => "gesture or animation parameter";

    public override IEnumerable<string> Defined =>
    [
        .. Person.AnimationParameters,
        .. ModelLibrary.Clips.Gestures,
        .. CMSManager.GetAtomsOfType<ComponentSet>()
            .SelectMany(static set => set.components)
            .Select(static template => template.Prototype)
            .OfType<ClipLayer>()
            .SelectMany(static layer => layer.parameters.Keys),
    ];
}

/// <summary>Says that a text takes the name of a layer of an animator, a person's or a <see cref="ClipLayer"/>.</summary>
public sealed class AnimationLayerNameAttribute : NameAttribute
{
    public override string Subject => "animation layer";

    public override IEnumerable<string> Defined =>
        [.. Person.AnimationLayers, .. new NameOfAttribute<ClipLayer>(nameof(ClipLayer.layer)).Defined];
}
