using Engine;
using Xunit;

namespace Game.Tests;

public class PropertyTests : GameTest
{
    class Thing(string title, params BoostableAttribute[] attributes) : IBoostSource
    {
        public string EffectTitle => title;
        public IReadOnlyList<BoostableAttribute> Attributes => attributes;
    }

    readonly BoostableProperty crime = new() { name = "Genre_Crime", logOccurrence = true };

    static BoostObject Boost(BoostableProperty property, float percentage, IBoostSource? source = null)
    {
        var boost = new BoostObject(percentage, source ?? new Thing("Fern"), property);
        property.AddBoost(boost);
        return boost;
    }

    [Fact]
    public void Boosts_add_up_while_they_last()
    {
        int changes = 0;
        crime.onBoostChanged += () => changes++;
        BoostObject good = Boost(crime, 15), bad = Boost(crime, -5);
        Boost(crime, 0);
        Assert.Equal((110, true, 2), (crime.GetValue(), crime.IsBoosted, changes));
        Assert.True(crime.HasOccured(BoostableProperty.OC_While_Boosted));
        good.Set(25);
        Assert.Equal((120, 3), (crime.GetValue(), changes));
        good.Dispose();
        bad.Dispose();
        Assert.Equal((100, false, 5), (crime.GetValue(), crime.IsBoosted, changes));
    }

    [Fact]
    public void Heirs_get_every_boost_of_a_property_and_keep_their_own()
    {
        BoostableProperty grandchild = new(), child = new() { inheritingProperties = [grandchild] };
        var parent = new BoostableProperty { inheritingProperties = [child] };
        var boost = Boost(parent, 10);
        Boost(child, 5);
        Assert.Equal((110, 115, 115), (parent.GetValue(), child.GetValue(), grandchild.GetValue()));
        boost.Dispose();
        Assert.Equal((100, 105, 105), (parent.GetValue(), child.GetValue(), grandchild.GetValue()));
        Assert.True(parent.HasChild(grandchild));
        Assert.False(child.HasChild(parent));
    }

    [Fact]
    public void The_attributes_of_a_thing_multiply_what_it_does()
    {
        BoostableAttribute wooden = new() { name = "wooden" }, old = new() { name = "old" };
        Boost(crime, 15, new Thing("Shelf", wooden, old));
        Assert.Equal(115, crime.GetValue());
        Boost(wooden, 50);
        Assert.Equal(122, crime.GetValue());                        // 22.5, halves go to the even neighbour
        Boost(old, -300);
        Assert.Equal(100, crime.GetValue());                        // to nothing, never to the opposite
        var plain = new BoostableProperty { useGameplayEffectAttributes = false };
        Boost(plain, 15, new Thing("Shelf", wooden));
        Assert.Equal(115, plain.GetValue());
    }

    [Theory]
    [InlineData("""{ "kind": "NaturalNumber", "baseValue": 2 }""", 2, 4)]
    [InlineData("""{ "kind": "NaturalNumber", "baseValue": 2 }""", 4, 6)]
    [InlineData("""{ "kind": "Multiplier", "baseMultiplier": 10 }""", 50, 15)]
    [InlineData("""{ "kind": "Multiplier" }""", -100, 0)]
    [InlineData("\"Genre\"", 0, 0)]            // the shelves add their own chance to it
    [InlineData("\"Genre\"", 7, 7)]
    [InlineData("\"None\"", 7, 1)]
    public void Content_says_how_boosts_become_a_value(string getter, float boost, float value)
    {
        var loader = new ContentLoader(typeof(BoostableProperty).Assembly);
        loader.Load([("a.json", $$"""{ "kind": "BoostableProperty", "name": "a", "valueGetter": {{getter}} }""")]);
        var property = (BoostableProperty)loader.Assets["a"];
        Boost(property, boost);
        Assert.Equal(value, property.GetValue());
    }

    [Fact]
    public void Players_read_numbers_in_their_own_way()
    {
        var percent = new PercentileTranslator();
        Assert.Equal("+15%, -15%, +1.5%", $"{percent.Translate(15)}, {percent.Translate(-15)}, {new PercentileTranslator { format = "P1" }.Translate(1.5f)}".Replace(" %", "%"));
        Assert.Equal("+3 -2 0", string.Join(' ', new[] { 2.6f, -2.5f, -0.4f }.Select(new NaturalNumberTranslator().Translate)));
        Assert.Equal("0%", percent.Translate(-0.4f));
        var words = new StringLookupTranslator { _thresholdPairs = [new() { min = 0, result = "Monday" }, new() { min = 10, result = "Tuesday" }, new() { min = 20, result = "Friday" }] };
        Assert.Equal("Monday Monday Monday Tuesday Friday", string.Join(' ', new[] { -3f, 0, 10, 15, 25 }.Select(words.Translate)));
        Assert.Equal("Monday", new SimplifiableTranslator { complex = percent, simplified = words }.Translate(0));
    }

    [Fact]
    public void A_tooltip_lists_what_boosts_a_property_the_strongest_first()
    {
        crime.propertyDescription = "Genre_Fact";
        crime.valueGetter.numberTranslator = new() { numberTranslator = new NaturalNumberTranslator() };
        Boost(crime, 5, new Thing("Fern"));
        Boost(crime, 0, new Thing("Rug"));
        Boost(crime, 20, new Thing("Globe"));
        Assert.Equal(new TooltipData("Crime +25", "Fact<br>+20 Globe<br>+5 Fern"), crime.GetTooltipData());
        Assert.Equal("Crime sells +15", crime.DescribeSingleEffect(15));
        Assert.Equal(crime.GetTooltipData(), new BoostableAttribute { overrideProperty = crime }.GetTooltipData());
    }

    [Fact]
    public void Attributes_count_as_properties()
    {
        CMSManager.BuildCMSTree([crime, new BoostableAttribute { name = "wooden" }, new BoostableProperty { name = "fee", showInStatsPage = true }]);
        Assert.Equal(3, CMSManager.GetAtomsOfType<BoostableProperty>().Count());
        Assert.Equal("fee", CMSManager.GetAtomsOfType<BoostableProperty>(BoostableProperty.PROPERTY_IN_STATS_PAGE).Single().name);
    }
}
