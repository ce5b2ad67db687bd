using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests gameplay properties, their boosts and their number formats.</summary>
public class BoostablePropertyTests : GameTest
{
    class Item(string title, params BoostableAttribute[] attributes) : IBoostSource
    {
        public string EffectTitle => title;
        public IReadOnlyList<BoostableAttribute> Attributes => attributes;
    }

    readonly BoostableProperty crime = new() { name = "Genre_Crime", logOccurrence = true };

    static BoostObject Boost(BoostableProperty property, float percentage, IBoostSource? source = null)
    {
        var boost = new BoostObject(percentage, source ?? new Item("Fern"), property);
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
    public void Inheriting_properties_get_every_boost_of_their_parent_and_keep_their_own()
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
    public void The_attributes_of_an_item_multiply_its_boosts()
    {
        BoostableAttribute wooden = new() { name = "wooden" }, old = new() { name = "old" };
        Boost(crime, 15, new Item("Shelf", wooden, old));
        Assert.Equal(115, crime.GetValue());
        Boost(wooden, 50);
        Assert.Equal(122, crime.GetValue());                        // 22.5 rounds to the even 22
        Boost(old, -300);
        Assert.Equal(100, crime.GetValue());                        // the boost drops to zero, not below
        var plain = new BoostableProperty { useGameplayEffectAttributes = false };
        Boost(plain, 15, new Item("Shelf", wooden));
        Assert.Equal(115, plain.GetValue());
    }

    [Theory]
    [InlineData("""{ "kind": "NaturalNumber", "baseValue": 2 }""", 2, 4)]
    [InlineData("""{ "kind": "NaturalNumber", "baseValue": 2 }""", 4, 6)]
    [InlineData("""{ "kind": "Multiplier", "baseMultiplier": 10 }""", 50, 15)]
    [InlineData("""{ "kind": "Multiplier" }""", -100, 0)]
    [InlineData("\"Genre\"", 0, 0)]            // no base, as it is added to the sale chance
    [InlineData("\"Genre\"", 7, 7)]
    [InlineData("\"None\"", 7, 1)]
    public void Each_value_rule_turns_boosts_into_its_value(string getter, float boost, float value)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", $$"""{ "kind": "BoostableProperty", "name": "a", "valueGetter": {{getter}} }""")]);
        var property = (BoostableProperty)loader.Assets["a"];
        Boost(property, boost);
        Assert.Equal(value, property.GetValue());
    }

    [Fact]
    public void Number_formats_write_percentages_whole_numbers_and_words()
    {
        var percent = new PercentileTranslator();
        var precise = new PercentileTranslator { format = "P1" };
        Assert.Equal("+15% -15% +1.5%", $"{Format(percent, 15, -15)} {Format(precise, 1.5f)}".Replace(" %", "%"));
        Assert.Equal("+3 -2 0", Format(new NaturalNumberTranslator(), 2.6f, -2.5f, -0.4f));
        Assert.Equal("0%", percent.Translate(-0.4f));
        Assert.Equal("+3 km", new NaturalNumberTranslator { unit = " km" }.Translate(3));
        Assert.Equal("+3Monday", new LocalizedNaturalNumberTranslator { unit = "Monday" }.Translate(3));

        var words = new StringLookupTranslator
        {
            _thresholdPairs =
            [
                new() { min = 0, result = "Monday" },
                new() { min = 10, result = "Tuesday" },
                new() { min = 20, result = "Friday" },
            ],
        };
        Assert.Equal("Monday Monday Monday Tuesday Friday", Format(words, -3, 0, 10, 15, 25));
        Assert.Equal("Monday", new SimplifiableTranslator { complex = percent, simplified = words }.Translate(0));

        static string Format(INumberTranslator translator, params float[] numbers) =>
            string.Join(' ', numbers.Select(translator.Translate));
    }

    [Fact]
    public void A_tooltip_lists_what_boosts_a_property_the_strongest_first()
    {
        crime.propertyDescription = "Genre_Fact";
        crime.valueGetter.numberTranslator = new() { numberTranslator = new NaturalNumberTranslator() };
        Boost(crime, 5, new Item("Fern"));
        Boost(crime, 0, new Item("Rug"));
        Boost(crime, 20, new Item("Globe"));
        Assert.Equal(new TooltipData("Crime: +25", "Fact<br>Globe: +20<br>Fern: +5"), crime.GetTooltipData());
        Assert.Equal("Crime books sell 15 better", crime.DescribeSingleEffect(15));
        Assert.Equal(crime.GetTooltipData(), new BoostableAttribute { overrideProperty = crime }.GetTooltipData());
    }

    [Fact]
    public void Attributes_count_as_properties()
    {
        var fee = new BoostableProperty { name = "fee", showInStatsPage = true };
        CMSManager.BuildCMSTree([crime, new BoostableAttribute { name = "wooden" }, fee]);

        var onStatsPage = CMSManager.GetAtomsOfType<BoostableProperty>(BoostableProperty.PROPERTY_IN_STATS_PAGE);
        Assert.Equal(3, CMSManager.GetAtomsOfType<BoostableProperty>().Count());
        Assert.Equal("fee", onStatsPage.Single().name);
    }
}
