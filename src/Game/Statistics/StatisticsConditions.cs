using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>Sources of change notifications about what the statistics record.</summary>
static class StatisticsSources
{
    public static ChangeSource Sale => new(
        static changed => Inventory.OnSale += changed.IgnoreArgument,
        static changed => Inventory.OnSale -= changed.IgnoreArgument);

    public static ChangeSource LocationVisited => new(
        static changed => DayData.OnLocationVisited += changed,
        static changed => DayData.OnLocationVisited -= changed);

    public static ChangeSource Money
    {
        get
        {
            var money = Inventory.Instance.money;
            return new(
                changed => money.OnValueChanged += changed.IgnoreArgument,
                changed => money.OnValueChanged -= changed.IgnoreArgument);
        }
    }
}

/// <summary>A condition that compares the books of a genre sold over a range of days with a fixed number.</summary>
public sealed class GenreSoldCondition : Condition
{
    public int count;
    public CompareType comparison;
    public Genre genre;

    /// <summary>The first and the last day that count, relative to the day asked. Days to come count nothing.</summary>
    [Length(2, 2)] public int[] timeRange = [0, 0];

    protected override IEnumerable<IUpdatable> Sources => [StatisticsSources.Sale, Date.Today];

    protected override bool EvaluateNonNegated(Date date)
    {
        int first = date.TotalDays + timeRange[0];
        int last = Math.Min(date.TotalDays + timeRange[1], Date.Today.TotalDays);

        int sold = 0;
        for (int day = first; day <= last; day++)
        {
            if (StatisticsData.Instance.TryGet(day, out var data)) sold += data.GetBooksSold(genre);
        }

        return Comparisons.Compare(sold, count, comparison);
    }
}

/// <summary>
/// A condition that compares a fixed number, as the left operand, with the books of a genre ever sold at a place:
/// <c>SmallerEqual</c> holds once that many have been sold.
/// </summary>
public sealed class TotalBooksSoldAtLocation : Condition
{
    public Genre genre;
    public required LocationTemplate locationTemplate;
    public CompareType compareType;
    public int value;

    protected override IEnumerable<IUpdatable> Sources => [StatisticsSources.Sale];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(value, genre.CountIn(locationTemplate.GetData().soldBooks), compareType);
}

/// <summary>A condition that compares the money earned today with a fixed amount.</summary>
public sealed class EarnedMoneyCondition : Condition
{
    public int targetBalance;
    [FormerName("_compareType")] public CompareType compareType = CompareType.Equal;
    public bool subtractMoneySpent = true;

    protected override IEnumerable<IUpdatable> Sources => [StatisticsSources.Money, Date.Today];

    protected override bool EvaluateNonNegated(Date date)
    {
        var today = DayData.Today;
        int balance = today.MoneyEarned - (subtractMoneySpent ? today.MoneySpent : 0);
        return Comparisons.Compare(balance, targetBalance, compareType);
    }
}
