/*
 * Attaches display components to scene objects in a running game and checks what they drive:
 * active objects, animator parameters, tooltips and label text. A game host is taken through the
 * main menu to the map before a test starts and is disposed after it. Component values are mostly
 * given as written data, where a second text can declare the assets that the first refers to by
 * name.
 */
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

    /// <summary>
    /// Halves go to the even integer and the row sets the upper limit: 2.5 shows 2, 3.5 shows 4,
    /// and 9 shows the five there are.
    /// </summary>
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
        var tooltip = new Tooltip();
        var animator = new Animator(ModelLibrary.Clips);
        var holder = World.Add(new SceneObject { Components = [tooltip, animator] });
        var display = WrittenComponents.Attach<BoostablePropertyBoostDisplay>(holder, """
            "_boostableProperty": "property_Sample", "_boostRemap": "curve_Sample", "intParameterName": "mood"
            """, """
            { "kind": "BoostableProperty", "name": "property_Sample" },
            { "kind": "ScriptableCurve", "name": "curve_Sample", "curve": [[0, 0], [1000, 10]] },
            """);
        var property = display._boostableProperty;
        Assert.Equal(1, animator.GetFloat("mood"));         // of 100 percent

        // The boost adds to the base of 100. The curve rises evenly to 10 at 1000, so 350 gives
        // 3.5, which the integer parameter rounds to 4.
        property.AddBoost(new(250, new Fern(), property));
        Assert.Equal(4, animator.GetFloat("mood"));         // of 350, which the curve maps to 3.5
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
        // The language loads while frames run, so the label is read again after the switch has
        // completed.
        game.Until(() => switching.IsCompleted);
        Assert.Contains(Date.Today.ToWeekday(), label.Text.Resolve(0));
        Assert.NotEqual(english, label.Text.Resolve(0));
    }
}
