using Framework;

namespace Game;

/// <summary>
/// Base class of the ways in which an offer ages: at each day change it may get cheaper, or leave its slot.
/// </summary>
public abstract class DepreciationBehavior
{
    public virtual void Depreciate(PurchasableObjectInstance offer) { }

    /// <summary>No ageing: the offer stays at its price.</summary>
    public sealed class None : DepreciationBehavior;

    /// <summary>Ageing that removes the offer at the first day change.</summary>
    public sealed class Immediate : DepreciationBehavior
    {
        public override void Depreciate(PurchasableObjectInstance offer) => offer.shouldRemove = true;
    }

    /// <summary>
    /// Ageing by a die: the longer the offer has been on sale, the likelier it leaves. If it stays, it gets cheaper.
    /// </summary>
    public class Daily : DepreciationBehavior
    {
        const int MaxRemovingRoll = 4;

        /// <summary>The days after which the offer leaves whatever the die says.</summary>
        public byte maxDays = 99;

        public byte valueDepreciation = 5;

        public override void Depreciate(PurchasableObjectInstance offer)
        {
            int days = offer.DaysInPaper();
            bool isRolledOut = Dice.RollD6() <= Math.Min(days + 1, MaxRemovingRoll);

            if (isRolledOut || days > maxDays) offer.shouldRemove = true;
            else offer.ReduceCost(valueDepreciation);
        }
    }

    /// <summary>Ageing by a die that also removes the offer as soon as a condition holds.</summary>
    public sealed class DailyRemoveCondition : Daily
    {
        public Conditional removalCondition = new();

        public override void Depreciate(PurchasableObjectInstance offer)
        {
            if (removalCondition.Evaluate()) offer.shouldRemove = true;
            else base.Depreciate(offer);
        }
    }

    /// <summary>Ageing that removes the offer when its season is over.</summary>
    public sealed class Monthly : DepreciationBehavior
    {
        public override void Depreciate(PurchasableObjectInstance offer) =>
            offer.shouldRemove |= offer.dateOfInsertion.season != Date.Today.season;
    }

    /// <summary>Ageing with one condition for a lower price and one for the offer's end.</summary>
    public sealed class Conditionally : DepreciationBehavior
    {
        public Conditional reduceCondition = new(), removeCondition = new();
        public byte valueDepreciation;

        public override void Depreciate(PurchasableObjectInstance offer)
        {
            if (reduceCondition.Evaluate()) offer.ReduceCost(valueDepreciation);
            offer.shouldRemove |= removeCondition.Evaluate();
        }
    }

    /// <summary>Ageing that removes the offer while a condition holds.</summary>
    public sealed class RemoveIf : DepreciationBehavior
    {
        public Conditional removeIfCondition = new();

        public override void Depreciate(PurchasableObjectInstance offer) =>
            offer.shouldRemove |= removeIfCondition.Evaluate();
    }

    /// <summary>Ageing that makes the offer cheaper while a condition holds.</summary>
    public sealed class ReduceIf : DepreciationBehavior
    {
        public Conditional reduceCondition = new();
        public int reduction = 5;

        public override void Depreciate(PurchasableObjectInstance offer)
        {
            if (reduceCondition.Evaluate()) offer.ReduceCost(reduction);
        }
    }

    /// <summary>Ageing in several ways at once, in their order.</summary>
    public sealed class And : DepreciationBehavior
    {
        public DepreciationBehavior[] behaviors = [];

        public override void Depreciate(PurchasableObjectInstance offer)
        {
            foreach (var behavior in behaviors) behavior.Depreciate(offer);
        }
    }
}
