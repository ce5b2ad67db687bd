using Framework;

namespace Game;

/// <summary>Base class of conditions on the splices that could be played with a dialogue at this moment.</summary>
public abstract class SpliceCondition : Condition
{
    public required DialogSnippet snippet;

    protected override IEnumerable<IUpdatable> Sources => [];
}

/// <summary>A condition that holds when there is a splice to play before a dialogue. It reports no changes.</summary>
public sealed class HasPreSplicesCondition : SpliceCondition
{
    protected override bool EvaluateNonNegated(Date date) => snippet.GetPre() is not null;
}

/// <summary>A condition that holds when there is a splice to play after a dialogue. It reports no changes.</summary>
public sealed class HasPostSplicesCondition : SpliceCondition
{
    protected override bool EvaluateNonNegated(Date date) => snippet.GetPost() is not null;
}

/// <summary>A condition that holds when there is a short splice for a dialogue. It reports no changes.</summary>
public sealed class HasShortSplicesCondition : SpliceCondition
{
    protected override bool EvaluateNonNegated(Date date) => snippet.GetShort() is not null;
}
