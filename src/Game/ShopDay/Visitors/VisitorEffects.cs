using Framework;

namespace Game;

/// <summary>
/// An effect that brings more visitors to every day that begins before it is stopped. Started twice, it brings twice as
/// many.
/// </summary>
public sealed class AddCustomers : Effect, IStoppableEffect, IDescribable
{
    /// <summary>Whether the attributes of the effect's carrier multiply the share.</summary>
    public bool boostedByItemEffects = true;

    /// <summary>Whether the day's multiplier of visitors also multiplies the share.</summary>
    public bool boostedByExternalEffects = true;

    /// <summary>The share of the listed visitors that comes, where 1 is all of them.</summary>
    public DynamicFloat percentage = 0.5f;

    public LocationVisitorTemplates[] locationVisitors = [];

    /// <summary>What follows the number of exactly one visitor, such as "more visitor comes".</summary>
    public LocalizedString customerDescriptionSingluar = "Customer_Singular_";

    /// <summary>What follows any other number of visitors.</summary>
    public LocalizedString customerDescription = "Customer_";

    GameplayEffect? carrier;
    int starts;

    public string GetDescription(GameplayEffect gameplayEffect)
    {
        int listed = locationVisitors.Sum(static entry => entry.count);
        int count = (int)MathF.Round(listed * GetShare(gameplayEffect));

        var (word, otherWord) = count == 1
            ? (customerDescriptionSingluar, customerDescription)
            : (customerDescription, customerDescriptionSingluar);
        return "Add_Customer_Effect_Format".Localize(
            new StaticReplacementPair("$Amount", count.ToIntString()),
            new StaticReplacementPair("$Customer", (word.Exists ? word : otherWord).GetProperty()));
    }

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        VisitorStack.OnCollectVisitors -= AppendVisitors;
        starts = 0;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        carrier = gameplayEffect;
        if (starts++ == 0) VisitorStack.OnCollectVisitors += AppendVisitors;
    }

    float GetShare(GameplayEffect gameplayEffect) =>
        percentage.currentValue * (boostedByItemEffects ? gameplayEffect.GetModifiers() : 1);

    void AppendVisitors(List<VisitorShare> shares, float multiplier)
    {
        float share = GetShare(carrier!) * (boostedByExternalEffects ? multiplier : 1);
        for (int i = 0; i < starts; i++) shares.Add(new(carrier!.name, share, locationVisitors));
    }
}

/// <summary>An effect that removes all visitors from the scene at once. Those who are due still come.</summary>
public sealed class DespawnVisitors : Effect
{
    protected override void ApplyEffect(GameplayEffect gameplayEffect) => Location.Current?.DespawnAllVisitors();
}
