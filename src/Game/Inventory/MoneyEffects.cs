using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the effects that change the player's money and name the sum in the tooltip.</summary>
public abstract class MoneyEffect : LastingEffect, IDescribable
{
    /// <summary>Whether the attributes of the effect's carrier multiply the sum.</summary>
    public bool boostable = true;

    public abstract string GetDescription(GameplayEffect gameplayEffect);

    /// <summary>Returns a sentence about a sum that the player gets or, if it is negative, has to pay.</summary>
    internal static string Describe(int sum) =>
        (sum < 0 ? "Effect_Pay_Money" : "Effect_Get_Money").Localize(
            new StaticReplacementPair("$Amount", Math.Abs(sum).ToMoneyString()));

    /// <summary>Returns a sum after the carrier's attributes have multiplied it, rounded half to even.</summary>
    protected int BoostedAmount(GameplayEffect gameplayEffect, int amount) =>
        boostable ? (int)MathF.Round(amount * gameplayEffect.GetModifiers()) : amount;
}

/// <summary>An effect that gives the player a fixed sum of money.</summary>
public sealed class AddMoney : MoneyEffect
{
    public int amount;

    public override string GetDescription(GameplayEffect gameplayEffect) =>
        Describe(BoostedAmount(gameplayEffect, amount));

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        Inventory.Instance.money.Add(BoostedAmount(gameplayEffect, amount));
}

/// <summary>An effect that gives the player a random sum of money between two bounds.</summary>
public sealed class AddMoneyRange : MoneyEffect
{
    public DynamicInt minAmount = 1, maxAmountInclusive = 2;

    /// <summary>The description of a range, with the tokens "$valueMin" and "$valueMax".</summary>
    public LocalizedString minMaxCombiner = "Min_Max_Combiner_Money";

    public override string GetDescription(GameplayEffect gameplayEffect)
    {
        var (min, max) = GetBounds(gameplayEffect);
        if (min == max) return Describe(min);

        return minMaxCombiner.GetModifiedProperty(
            new StaticReplacementPair("$valueMin", min.ToMoneyString()),
            new StaticReplacementPair("$valueMax", max.ToMoneyString()));
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect)
    {
        var (min, max) = GetBounds(gameplayEffect);
        Inventory.Instance.money.Add(Rng.Int(min, max + 1));
    }

    /// <summary>Returns today's bounds, both inclusive. An upper bound below the lower one is raised to it.</summary>
    (int Min, int Max) GetBounds(GameplayEffect gameplayEffect)
    {
        int min = BoostedAmount(gameplayEffect, minAmount.currentValue);
        int max = BoostedAmount(gameplayEffect, maxAmountInclusive.currentValue);
        return (min, Math.Max(min, max));
    }
}

/// <summary>An effect that gives the player a sum of money that is computed from the game's state.</summary>
public sealed class AddMoneyDynamic : MoneyEffect
{
    public DynamicInt money = 1;

    public override string GetDescription(GameplayEffect gameplayEffect) =>
        Describe(BoostedAmount(gameplayEffect, money.currentValue));

    protected override void ApplyEffect(GameplayEffect gameplayEffect) =>
        Inventory.Instance.money.Add(BoostedAmount(gameplayEffect, money.currentValue));
}

/// <summary>An effect that changes the player's money by a fixed sum, which is negative to take money away.</summary>
public sealed class RemoveMoney : LastingEffect, IDescribable
{
    public int amount;

    public string GetDescription(GameplayEffect gameplayEffect) => MoneyEffect.Describe(amount);

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => Inventory.Instance.money.Add(amount);
}
