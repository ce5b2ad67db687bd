using Engine;
using Framework;

namespace Game;

/// <summary>Says that a text takes the name of a motion that a <see cref="MotionTweens"/> offers.</summary>
public sealed class TweenNameAttribute : NameAttribute
{
    public override string Subject => "tween";
    public override IEnumerable<string> Defined =>
        new NameOfAttribute<MotionTweens>(nameof(MotionTweens.motions)).Defined;
}
