using System.Globalization;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class DisplayTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);

    sealed class Fern : IBoostSource
    {
        public string EffectTitle => "Fern";
        public IReadOnlyList<BoostableAttribute> Attributes => [];
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2.5f, 2)]
    [InlineData(3.5f, 4)]
    [InlineData(9, 5)]
    public void A_row_shows_as_many_objects_as_a_number_says(float number, int shown)
    {
        SceneObject[] row = [.. Enumerable.Range(0, 5).Select(static _ => new SceneObject("crate"))];
        WrittenComponents.Attach<DynamicFloatCountDisplay>(World.Add(new SceneObject { Children = row }), $"""
            "dynamicFloat": {number.ToString(CultureInfo.InvariantCulture)}, "controlledObjects": ["crate"]
            """);
        Assert.Equal(shown, row.Count(static one => one.Active));
    }

    [Fact]
    public void A_property_moves_its_display_and_is_explained_while_that_is_shown()
    {
        var property = new BoostableProperty { name = "property_Sample" };
        var tooltip = new Tooltip();
        var shown = new List<int>();
        var display = new BoostablePropertyBoostDisplay
        {
            _boostableProperty = property, _boostRemap = new() { curve = new([0, 0], [1000, 10]) },
            _animator = shown.Add, _tooltip = tooltip,
        };
        var holder = World.Add(new SceneObject { Components = [tooltip, display] });
        property.AddBoost(new(250, new Fern(), property));

        Assert.Equal([1, 4], shown);            // of 100 and 350 percent, which the curve maps to 1 and 3.5
        Assert.Same(property, tooltip.GetTooltip());

        holder.Active = false;
        Assert.Null(tooltip.GetTooltip());
    }

    [Fact]
    public void A_label_names_the_place_and_the_date_in_the_current_language()
    {
        game.GoTo("MarketSquare");
        var label = new Label();
        World.Add(new SceneObject { Components = [new LocationNameDisplay { text = label }] });
        string english = label.Text.Resolve(0);
        Assert.Contains(Location.Template!.GetName(), english);
        Assert.Contains(Date.Today.ToWeekday(), english);

        var switching = LocalizationManager.Setup("de");
        game.Until(() => switching.IsCompleted);
        Assert.Contains(Date.Today.ToWeekday(), label.Text.Resolve(0));
        Assert.NotEqual(english, label.Text.Resolve(0));
    }
}
