using Engine;
using Framework;

namespace Game;

/// <summary>A condition that decides whether a step of a look template applies to a look.</summary>
public interface IInclusionCondition
{
    bool ShouldAddToStack(CharacterVisStack stack);
}

/// <summary>Includes a step in every look.</summary>
public sealed class Always : IInclusionCondition
{
    public bool ShouldAddToStack(CharacterVisStack stack) => true;
}

/// <summary>Includes a step in the looks of one kind of visitor, or in those of all others.</summary>
public sealed class VisitorTemplateCondition : IInclusionCondition
{
    public VisitorTemplate? template;
    public bool not;

    public bool ShouldAddToStack(CharacterVisStack stack) => (stack.template == template) != not;
}

/// <summary>Includes a step in a look if any, none or all of several conditions hold.</summary>
public sealed class IncludeCollection : IInclusionCondition
{
    public CollectionComparison collectionComparison;
    public IInclusionCondition[] andConditions = [];

    public bool ShouldAddToStack(CharacterVisStack stack) =>
        Comparisons.Compare(collectionComparison, andConditions, condition => condition.ShouldAddToStack(stack));
}

/// <summary>Includes a step in a look by a chance from 0 to 1. Content may write just the number.</summary>
public sealed class IncludeProbability : IInclusionCondition
{
    public DynamicFloat dynamicFloat = 1;

    public static implicit operator IncludeProbability(float chance) => new() { dynamicFloat = chance };

    public bool ShouldAddToStack(CharacterVisStack stack) =>
        stack.Random.NextFloat(0, 1) <= dynamicFloat.GetPercentage(CharacterVisStack.CurrentDate);
}

/// <summary>Includes a step in a look while a condition on the game's state, such as the season, holds.</summary>
public sealed class IncludeCondition : IInclusionCondition
{
    public Conditional condition = new();

    public bool ShouldAddToStack(CharacterVisStack stack) => condition.Evaluate();
}

/// <summary>Includes a step in a look that has a keyword. An empty keyword always includes it.</summary>
public sealed class IncludedKeyword : IInclusionCondition
{
    [KeywordName] public string keyword = "";

    public bool ShouldAddToStack(CharacterVisStack stack) => keyword == "" || stack.ContainsKeyword(keyword);
}

/// <summary>Includes a step in a look that lacks a keyword. An empty keyword always includes it.</summary>
public sealed class NotIncludedKeyword : IInclusionCondition
{
    [KeywordName] public string keyword = "";

    public bool ShouldAddToStack(CharacterVisStack stack) => keyword == "" || !stack.ContainsKeyword(keyword);
}
