using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that content attaches to the elements of screens.</summary>
public sealed class ScreenComponentTests : GameTest
{
    [Theory]
    [InlineData("", "Map.Close Journal.Close")]
    [InlineData(""" "within": "Map", """, "Map.Close")]
    public void Each_element_with_the_name_gets_the_components(string within, string expected)
    {
        Load($$"""
            { "kind": "ComponentSet", "name": "a", "objects": ["Close"], {{within}} "components": [
                { "kind": "ObjectAdjuster", "adjustment": { "kind": "SetEnabled", "value": false } } ] }
            """);
        var canvas = new Canvas { Children = [CreateScreen("Map"), CreateScreen("Journal")] };
        ComponentSet.AddToElements(canvas);
        World.Add(canvas);
        Play(0.02f);

        var hidden = canvas.GetAll<UIObject>().Where(static element => !element.Active);
        var names = hidden.Select(static element => $"{element.Parent!.Name}.{element.Name}");
        Assert.Equal(expected, string.Join(" ", names));

        static UIObject CreateScreen(string name) =>
            new(name) { Children = [new UIObject("Close"), new UIObject("Open")] };
    }

    [Fact]
    public void A_text_has_the_name_of_its_key_unless_it_is_that_of_a_button()
    {
        Load("""
            { "kind": "ComponentSet", "name": "a", "objects": ["Map_Set_Up"], "components": [
                { "kind": "ObjectAdjuster", "adjustment": { "kind": "SetFontSize", "value": 34 } } ] }
            """);
        var heading = new Label(Text.Key("Map_Set_Up"));
        var button = new TextButton(Text.Key("Map_Set_Up"));
        var canvas = new Canvas { Children = [heading, button] };
        ComponentSet.AddToElements(canvas);
        World.Add(canvas);
        Play(0.02f);

        Assert.Equal(34, heading.FontSize);
        Assert.Equal([button], canvas.GetAll<ObjectAdjuster>().Select(static one => one.Object).Except([heading]));
    }

    [Fact]
    public void A_motion_moves_an_element_by_units_of_the_screen()
    {
        var card = new UIObject { Anchor = Anchors.Centre, Offset = new(10, 0) };
        World.Add(new Canvas { Children = [card] });
        WrittenComponents.Attach<MotionTweens>(card, """ "motions": { "slide": { "motion": "motion" } } """, """
            { "kind": "PieceMotion", "name": "motion", "atX": [[0, 0], [1, 200]] },
            """).Play("slide");
        Play(1.1f);
        Assert.Equal(210, card.Offset.X);
    }

    [Fact]
    public void A_name_that_no_scene_and_no_screen_has_is_found()
    {
        var references = Load("""
            { "kind": "ComponentSet", "name": "a", "objects": ["Wagon", "Close"], "within": "Jornal", "components": [
                { "kind": "CounteractParentRotation", "parentOverride": "Wagn" } ] }
            """);
        Assert.Equal(
            [
                "a.json: a.within: there is no object 'Jornal' in any scene or screen: did you mean 'Journal'?",
                "a.json: a.components[0].parentOverride: there is no object 'Wagn' in any scene or screen: "
                    + "did you mean 'Wagon'?",
            ],
            ContentCheck.FindUnknownObjects(references, ["Journal", "Close"]).Select(static error => error.Message));
    }

    [Theory]
    [InlineData("""{ "kind": "SetFontSize", "value": 34 }""", "34, 0, True")]
    [InlineData("""[{ "kind": "SetFontSize", "value": 34 }, { "kind": "SetLocalPositionX", "value": 7 }]""",
        "34, 7, True")]
    [InlineData("""["SetAutoFontSizeEnabled", { "kind": "SetMinMaxFontSize", "value": [20, 50] }]""", "50, 0, True")]
    [InlineData("""{ "kind": "EventOnDo", "onDo": "label.Active false" }""", "28, 0, False")]
    public void An_adjustment_can_be_written(string adjustment, string expected)
    {
        var label = World.Add(new Label { Name = "label" });
        WrittenComponents.Attach<ObjectAdjuster>(label, $""" "adjustment": {adjustment} """);
        Play(0.02f);
        Assert.Equal(expected, $"{label.FontSize}, {label.LocalPosition.X}, {label.Active}");
    }

    [Fact]
    public void A_component_for_a_text_takes_the_one_inside_a_button()
    {
        var button = new TextButton(Text.Plain("Go"));
        World.Add(new Canvas { Children = [button] });
        WrittenComponents.Attach<HeightSizeFitter>(button, """ "minHeight": 60 """);
        WrittenComponents.Attach<ObjectAdjuster>(
            button, """ "adjustment": { "kind": "SetFontSize", "value": 34 } """);
        Play(0.02f);
        var label = button.GetInChildren<Label>()!;
        Assert.Equal(("Go", 60, 34), (label.ShownText, label.MinSize.Y, label.FontSize));
    }

    [Theory]
    [InlineData("SetLayoutGroupPadding", "6", "6 TopLeft 0")]
    [InlineData("SetChildAlignment", "\"Centre\"", "0 Centre 0")]
    [InlineData("SetGridLayoutGroupSpacing", "[6, 9]", "0 TopLeft 9")]
    public void An_adjustment_of_a_layout_is_written_in_short(string kind, string value, string expected)
    {
        var grid = World.Add(new Grid());
        WrittenComponents.Attach<ObjectAdjuster>(
            grid, $$""" "adjustment": { "kind": "{{kind}}", "value": {{value}} } """);
        Play(0.02f);
        string align = grid.Align == Anchors.Centre ? "Centre" : "TopLeft";
        Assert.Equal(expected, $"{grid.Padding.Left} {align} {grid.RowSpacing ?? 0}");
    }

    [Fact]
    public void An_adjustment_can_switch_off_a_component_of_any_kind()
    {
        var label = World.Add(new Label { Name = "label", Components = [new HoldHandler(), new VisibilityChecker()] });
        WrittenComponents.Attach<ObjectAdjuster>(label, """
            "adjustment": { "kind": "SetBehaviourEnabled", "target": "label.VisibilityChecker", "enabled": false }
            """);
        Play(0.02f);
        Assert.Equal((true, false), (label.Get<HoldHandler>()!.Enabled, label.Get<VisibilityChecker>()!.Enabled));
    }

    [Fact]
    public void An_adjustment_needs_its_value() => Assert.Equal(
        "test.json: components_Test.components[0].adjustment.value: is missing",
        Assert.Throws<ContentError>(static () =>
            WrittenComponents.Attach<ObjectAdjuster>(new Label(), """ "adjustment": "SetFontSize" """)).Message);

    static IEnumerable<SceneReference> Load(string json)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", json)]);
        CMSManager.BuildCMSTree(loader.Assets.Values);
        return loader.SceneReferences;
    }
}
