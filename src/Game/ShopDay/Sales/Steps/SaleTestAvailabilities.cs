using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the rules that say for which sale sequences a provider offers its step.</summary>
public abstract class SaleTestAvailabilityBase
{
    /// <summary>Whether the result of this rule about a sale sequence is inverted.</summary>
    public bool not;

    /// <summary>Returns whether the rule accepts a sale sequence, inverted if its <c>not</c> flag is set.</summary>
    public bool IsAvailable(SaleContext context) => IsAvailableInternal(context) != not;

    /// <summary>Computes whether the rule accepts a sale sequence, before its <c>not</c> flag is applied.</summary>
    protected abstract bool IsAvailableInternal(SaleContext context);
}

/// <summary>A rule that accepts every sale sequence.</summary>
public sealed class SaleTestAvailabilityTrue : SaleTestAvailabilityBase
{
    protected override bool IsAvailableInternal(SaleContext context) => true;
}

/// <summary>A rule that accepts a sale sequence by chance, which is rolled anew each time the rule is asked.</summary>
public sealed class SaleTestAvailabilityRandom : SaleTestAvailabilityBase
{
    const float MaxRoll = 0.9999f;          // so that a chance of 1 never fails

    public DynamicFloat dynamicChance = 0.5f;

    protected override bool IsAvailableInternal(SaleContext context) =>
        Rng.Float(0, MaxRoll) < dynamicChance.currentValue;
}

/// <summary>A rule that accepts a sale sequence which has had a step of a given name.</summary>
public sealed class SaleTestAvailabilityContains : SaleTestAvailabilityBase
{
    [NameOf<SaleTest>(nameof(SaleTest.name))] public string name = "";

    protected override bool IsAvailableInternal(SaleContext context) =>
        name != "" && context.occuredStates.Contains(name.ToHash());
}

/// <summary>A rule that accepts every sale sequence while a condition holds.</summary>
public sealed class SaleTestAvailabilityCondition : SaleTestAvailabilityBase
{
    public Conditional conditional = new();

    protected override bool IsAvailableInternal(SaleContext context) => conditional.Evaluate();
}

/// <summary>A rule that accepts a sale sequence right after a special step of a given name, ignoring case.</summary>
public sealed class LastStepIs : SaleTestAvailabilityBase
{
    [NameOf<SaleTest>(nameof(SaleTest.name), IgnoresCase = true)] public string name = "";

    protected override bool IsAvailableInternal(SaleContext context) =>
        context.State is SaleTest test && test.name.Equals(name, StringComparison.OrdinalIgnoreCase);
}

/// <summary>A rule that accepts a sale sequence whose last search was for a given genre.</summary>
public sealed class LastGenreIs : SaleTestAvailabilityBase
{
    public Genre genre;

    protected override bool IsAvailableInternal(SaleContext context) => context.Genre == genre;
}

/// <summary>A rule that accepts a sale sequence by the number of books that its visitor has bought.</summary>
public sealed class SaleTestAvailabilitySaleNumber : SaleTestAvailabilityBase
{
    public int compareValue;
    public CompareType compareType;

    protected override bool IsAvailableInternal(SaleContext context) =>
        Comparisons.Compare(context.Count, compareValue, compareType);
}

/// <summary>A rule that accepts a sale sequence if any, none or all of some other rules do.</summary>
public sealed class SaleTestAvailabilityContainer : SaleTestAvailabilityBase
{
    public List<SaleTestAvailabilityBase> saleTestAvailability = [];
    public CollectionComparison collectionComparison;

    protected override bool IsAvailableInternal(SaleContext context) =>
        Comparisons.Compare(collectionComparison, saleTestAvailability, rule => rule.IsAvailable(context));
}

/// <summary>A rule that accepts the sale sequences of visitors of an archetype or of its descendants.</summary>
public sealed class SaleTestAvailabilityArchetype : SaleTestAvailabilityBase
{
    public BaseArchetype? archetype;

    protected override bool IsAvailableInternal(SaleContext context)
    {
        if (archetype is null) Log.Warning($"{context.Instance}'s archetype is null for SaleTest.");
        else if (context.Template is null) Log.Warning($"{context.Instance}'s Template is null for SaleTest.");
        else return context.Template.IsArchetype(archetype);

        return false;
    }
}
