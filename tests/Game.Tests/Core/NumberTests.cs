using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Framework.CollectionComparison;
using static Framework.CompareType;

namespace Game.Tests;

/// <summary>Tests comparisons, wrapping, rounding and observable integers.</summary>
public class NumberTests : GameTest
{
    [Theory]
    [InlineData(Equal, 1_000_000, 1_000_001, true, false)]      // within a millionth
    [InlineData(GreaterEqual, 5, 6, false, false)]
    [InlineData(SmallerEqual, 5, 6, true, true)]
    [InlineData((CompareType)7, 5, 5, false, false)]
    public void Integers_compare_approximately_or_exactly(CompareType type, int a, int b, bool nearly, bool exactly)
    {
        Assert.Equal(nearly, Comparisons.Compare(type, a, b));
        Assert.Equal(exactly, Comparisons.Compare(a, b, type));
    }

    [Theory]
    [InlineData(All, new[] { 1, 2 }, true)]
    [InlineData(All, new[] { 1, 4 }, false)]
    [InlineData(All, new int[0], true)]
    [InlineData(Any, new int[0], false)]
    [InlineData(None, new[] { 4, 5 }, true)]
    public void A_list_matches_by_any_none_or_all(CollectionComparison comparison, int[] list, bool matches)
    {
        var collection = new ComparableCollection<int> { list = [.. list], comparison = comparison };
        Assert.Equal(matches, collection.Compare([2, 1, 3]));
    }

    [Theory]
    [InlineData(13, 3, 7)]
    [InlineData(20, 0, 0)]
    [InlineData(23, 3, 3)]
    [InlineData(-3, 7, 3)]
    [InlineData(-10, 10, 10)]
    [InlineData(-13, 7, 7)]
    [InlineData(10, 10, 10)]
    public void A_value_outside_a_range_wraps_or_reflects(float value, float looped, float turned) =>
        Assert.Equal((looped, turned), (Mathg.LoopedClamp(value, 0, 10), Mathg.PingPongClamp(value, 0, 10)));

    [Fact]
    public void Each_component_of_a_vector_wraps_or_reflects_in_its_own_range()
    {
        Vector3 value = new(13, -3, 0.5f), min = new(0, 0, -1), max = new(10, 10, 0);
        Assert.Equal(new(3, 7, -0.5f), Mathg.LoopedClamp(value, min, max));
        Assert.Equal(new(7, 3, -0.5f), Mathg.PingPongClamp(value, min, max));
        Assert.Equal(7, Mathg.LoopedClamp(-13, 0, 10));
    }

    [Theory]
    [InlineData(new[] { 5, 1, 9 }, 5)]
    [InlineData(new[] { 4, 1, 3, 2 }, 3)]
    public void The_median_is_one_of_the_values(int[] values, int median) => Assert.Equal(median, Mathg.Median(values));

    [Theory]
    [InlineData(5, 12.4f, 10)]
    [InlineData(5, 12.5f, 10)]          // 2.5 increments round to the even 2
    [InlineData(5, 12.6f, 15)]
    [InlineData(0, 3.5f, 4)]
    public void Prices_are_rounded_to_increments(int increment, float value, int rounded) =>
        Assert.Equal(rounded, new RoundToNearestIncrementOf { increment = increment }.Round(value));

    [Fact]
    public void An_observable_integer_notifies_only_of_changes_and_pings()
    {
        var heard = new List<int>();
        var money = new aint(5);
        money.OnValueChanged += heard.Add;
        money.Set(5);
        money.Add(0);
        money.Add(-3);
        money.SetSilent(9);
        money.Ping();
        Assert.Equal([2, 9], heard);
        Assert.Equal("""{"_value":9}""", SaveJson.Write(money));
        Assert.Equal(9, SaveJson.Read<aint>("""{"_value":9}""")!.Value);
    }
}
