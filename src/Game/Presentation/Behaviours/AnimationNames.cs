using Engine;

namespace Game;

/// <summary>Says that a parameter of a dialogue command takes the name of an object that has an animator.</summary>
public sealed class AnimatedObjectNameAttribute : NameAttribute
{
    public override string Subject => "animated object";
    public override IEnumerable<string>? Defined => null;

    public override IEnumerable<string> Present =>
        World.GetAll<Animator>(activeOnly: true).Select(static animator => animator.Object.Name);
}

/// <summary>Says that a parameter of a dialogue command takes the name of an animation parameter or trigger.</summary>
public sealed class AnimationParameterNameAttribute : NameAttribute
{
    public override string Subject => "animation parameter";
    public override IEnumerable<string> Defined => Person.AnimationParameters;
}
