using Engine;
using Framework;

namespace Game;

/// <summary>A start price on its way through an offer's price modifiers.</summary>
public record struct PriceContext(PurchasableObjectTemplate purchasableObject, Date date, int price);

/// <summary>A step by which content changes the start price of an offer.</summary>
public interface IPriceModifier
{
    void ModifyPrice(ref PriceContext context);
}

/// <summary>A price modifier that changes nothing.</summary>
public sealed class NonePriceModifier : IPriceModifier
{
    public void ModifyPrice(ref PriceContext context) { }
}

/// <summary>A price modifier that applies another one while a condition holds.</summary>
public sealed class ConditionalPriceModifier : IPriceModifier
{
    public Conditional condition = new();
    public IPriceModifier modifier = new NonePriceModifier();

    public void ModifyPrice(ref PriceContext context)
    {
        if (condition.EvaluateWithParameters(context.date)) modifier.ModifyPrice(ref context);
    }
}

/// <summary>A price modifier that applies several others in order.</summary>
public sealed class MultiplePriceModifiers : IPriceModifier
{
    public IPriceModifier[] modifiers = [];

    public void ModifyPrice(ref PriceContext context)
    {
        foreach (var modifier in modifiers) modifier.ModifyPrice(ref context);
    }
}

/// <summary>A price modifier that combines the price with a number computed from the game's state.</summary>
public sealed class AdjustPriceDynamic : IPriceModifier
{
    public DynamicFloat value = 1;
    public MathOperation mathOperation;
    public RoundingBehavior roundingBehavior = new RoundToInt();

    public void ModifyPrice(ref PriceContext context) => context.price =
        roundingBehavior.Round(mathOperation.Operate(context.price, value.GetPercentage(context.date)));
}

/// <summary>A price modifier that combines the price with a fixed number.</summary>
public sealed class AdjustPriceStatic : IPriceModifier
{
    public float value = 1;
    public MathOperation mathOperation;
    public RoundingBehavior roundingBehavior = new RoundToInt();

    public void ModifyPrice(ref PriceContext context) =>
        context.price = roundingBehavior.Round(mathOperation.Operate(context.price, value));
}

/// <summary>A price modifier that keeps an offer's start price for some days, even if it is drawn anew.</summary>
public sealed class LockPriceFor : IPriceModifier
{
    public int days = 5;

    public void ModifyPrice(ref PriceContext context)
    {
        int id = context.purchasableObject.name.ToHash();
        int today = Date.Today.TotalDays;
        if (PriceLockData.Instance.TryGetPriceLock(id, out var priceLock) && priceLock.lockedUntilDate >= today)
        {
            context.price = priceLock.lockedStartingPrice;
            return;
        }

        PriceLockData.Instance.InsertPriceLock(new()
        {
            itemID = id,
            lockedStartingPrice = context.price,
            lockedUntilDate = today + days,
        });
    }
}

/// <summary>A price modifier that is shared by many offers.</summary>
public sealed class ScriptablePriceModifierReference : IPriceModifier
{
    public ScriptablePriceModifier? priceModifier;

    public void ModifyPrice(ref PriceContext context) => priceModifier?.ModifyPrice(ref context);
}

/// <summary>An asset that holds a price modifier for <see cref="ScriptablePriceModifierReference"/>.</summary>
public sealed class ScriptablePriceModifier : Asset
{
    [NoCycles] public IPriceModifier modifier = new NonePriceModifier();

    public void ModifyPrice(ref PriceContext context) => modifier.ModifyPrice(ref context);
}
