using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests when the tooltip panel opens and closes, and where it lies.</summary>
public sealed class TooltipTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    static TooltipCard Card => TooltipManager.Instance!.GetInChildren<TooltipCard>()!;
    static string? Shown => TooltipManager.Instance!.IsShowingTooltip() ? Card.GetInChildren<Label>()!.ShownText : null;

    [Fact]
    public void A_hint_opens_only_once_the_pointer_rests_and_closes_when_it_leaves()
    {
        UseMouse();
        AddExplained("A", default, new(Explain("Quiet corner")));
        game.Hover("A");

        var centre = Pointer.Position;
        for (int i = 0; i < 30; i++)
        {
            SimulatedInput.MoveMouseTo(centre + 25 * new Vector2(MathF.Cos(i), MathF.Sin(i) / 2));
            game.Play(0.09f);
            Assert.Null(Shown);
        }

        game.Play(0.5f);
        Assert.Equal("Quiet corner", Shown);

        game.Hover("Empty");
        Assert.Null(Shown);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_game_waits_while_a_tooltip_is_read_if_the_player_wants_that(bool isWanted)
    {
        SettingID.PauseGameWhenShowingTooltips.TrySetValue(isWanted);
        var tooltip = new Tooltip(Explain("Quiet corner"));
        AddExplained("A", default, tooltip);
        tooltip.ShowTooltipImmediate();
        game.Play(0.1f);
        Assert.Equal(isWanted, GameTimeManager.IsPaused);

        tooltip.RemoveTooltip();
        game.Play(0.1f);
        Assert.False(GameTimeManager.IsPaused);
        SettingsManager.Instance!.TryReset(SettingID.PauseGameWhenShowingTooltips);
    }

    [Theory]
    [InlineData(0, 0, false, "right")]
    [InlineData(850, 0, false, "left")]
    [InlineData(850, 0, true, "over")]
    [InlineData(0, -500, false, "right")]
    public void The_panel_lies_beside_its_object_and_inside_the_screen(float x, float y, bool preventFlip, string side)
    {
        var tooltip = new Tooltip(Explain(string.Join(' ', Enumerable.Repeat("word", 40))));
        tooltip.preventFlipX = preventFlip;
        var target = AddExplained("A", new(x, y), tooltip).GetViewportBounds();
        tooltip.ShowTooltipImmediate();
        game.Play(0.3f);

        var panel = Card.GetViewportBounds();
        Assert.Equal(400, Card.Width);
        Assert.True(panel is { X: >= 0, Y: >= 0, Right: <= 1.0001f, Top: <= 1 }, $"the panel is at {panel}");
        Assert.Equal(side, panel.X >= target.Right ? "right" : panel.Right <= target.X ? "left" : "over");
    }

    [Theory]
    [InlineData(false, new[] { "one", "two", null, "one" })]
    [InlineData(true, new[] { "one", "hidden", "two", null })]
    public void Inspecting_steps_through_an_elements_tooltips_and_then_closes_the_last(
        bool includesInactive, string?[] expected)
    {
        var button = screen.Add(CreateButton("A"));
        foreach (string name in (string[])["one", "hidden", "two"])
            button.Add(new UIObject { Active = name != "hidden", Components = [new Tooltip(Explain(name))] });
        UseGamepad();

        button.Navigatable.HandleInspectInput();
        Assert.Null(Shown);

        button.Navigatable.onInspect.Active = true;
        Assert.Equal(expected, expected.Select(_ => Inspect()));

        string? Inspect()
        {
            if (includesInactive) button.Navigatable.HandleTooltipsIncludeInactiveGPOnly();
            else button.Navigatable.HandleInspectInput();
            return Shown;
        }
    }

    [Fact]
    public void Content_can_explain_an_object_in_the_world()
    {
        UseMouse();
        var camera = MainCamera.camera!.Object;
        var sign = new SceneObject { LocalPosition = camera.Position + 5 * camera.Forward };
        World.Add(sign).Add(new BoxCollider());
        WrittenComponents.Attach<Tooltip>(
            sign, """ "_tooltipReference": { "kind": "TooltipAssetReference", "_item": "tooltip_Sign" } """,
            """{ "kind": "TooltipAsset", "name": "tooltip_Sign", "description": "Journal_Tab_Places" },""");

        SimulatedInput.MoveMouseTo(Screen.Size / 2);
        game.Play(1);
        Assert.Equal("Places", Shown);
        sign.Destroy();
    }

    [Fact]
    public void A_tooltip_explains_what_its_reference_names_until_code_gives_it_something_else()
    {
        var item = CMSManager.Get<EquipableItem>("item_Globe");
        var place = CMSManager.Get<LocationTemplate>("location_Harbour");
        var property = CMSManager.Get<BoostableAttribute>("property_Floor");
        var plain = new TooltipAsset { description = "Empty" };
        var tooltip = new Tooltip();
        (TooltipReference Reference, ITooltip Named)[] references =
        [
            (new EquipableItemReference { _item = item }, item),
            (new LocationReference { _item = place }, place),
            (new PropertyReference { _item = property }, property),
            (new TooltipAssetReference { _item = plain }, plain),
        ];
        foreach (var (reference, named) in references)
        {
            tooltip._tooltipReference = reference;
            Assert.Same(named, tooltip.GetTooltip());
        }

        tooltip.SetTooltipAsset(item);
        Assert.Same(item, tooltip.GetTooltip());
    }

    [Fact]
    public void A_tooltip_can_be_toggled_and_be_closed_for_fingers_only()
    {
        UseMouse();
        var tooltip = new Tooltip(Explain("Text"));
        AddExplained("A", default, tooltip);

        tooltip.ToggleTooltip();
        tooltip.HideIfTouch();
        Assert.Equal("Text", Shown);
        tooltip.ToggleTooltip();
        Assert.Null(Shown);

        tooltip.ToggleTooltip();
        ControllerManager.SetController(RealControllerType.Touch);
        tooltip.HideIfTouch();
        ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
        Assert.Null(Shown);
    }

    [Fact]
    public void A_finger_that_reads_or_closes_a_tooltip_presses_nothing()
    {
        UseMouse();
        AddExplained("A", default, new(Explain("Text")));
        AddButton("Behind", 110, 0);
        game.Tap("A");
        Assert.Equal("A", Spell());

        game.Tap(game.WaitForRestingCentre(Control("A")), seconds: 1.5f);
        Assert.Equal(("Text", ""), (Shown, Spell()));

        game.Tap(Card.GetViewportBounds().Centre * Screen.Size).Play(0.5f);
        Assert.Equal((null, ""), (Shown, Spell()));
        game.Tap("Behind");
        Assert.Equal("Behind", Spell());

        string Spell()
        {
            string names = string.Join(' ', log);
            log.Clear();
            return names;
        }
    }

    [Fact]
    public void A_button_answers_every_tap_of_a_row_and_no_finger_that_rests_on_it_again()
    {
        UseMouse();
        AddExplained("A", default, new(Explain("Text")));
        for (int i = 1; i <= 10; i++)
        {
            game.Tap(game.WaitForRestingCentre(Control("A")), seconds: 0.3f);
            Assert.Equal(i, log.Count);
        }

        game.Tap(game.WaitForRestingCentre(Control("A")), seconds: 1.5f);
        Assert.Equal(("Text", 10), (Shown, log.Count));
    }

    [Fact]
    public void What_comes_to_where_a_finger_was_lifted_does_not_explain_itself()
    {
        AddButton("Front", 0, 0);
        var front = Control("Front");
        game.Play(0.1f).Tap("Front");
        AddExplained("A", default, new(Explain("Text")));
        front.Destroy();
        game.Play(2).Press(Key.LeftShift).Play(2);
        Assert.Null(Shown);

        log.Clear();
        game.Tap(game.WaitForRestingCentre(Control("A")), seconds: 1.5f);
        Assert.Equal(("Text", 0), (Shown, log.Count));
    }

    [Fact]
    public void An_open_tooltip_closes_under_a_dialog_for_a_gamepad_and_with_its_object()
    {
        UseMouse();
        var tooltip = new Tooltip(Explain("Text"));
        var button = AddExplained("A", default, tooltip);
        var dialog = screen.Add(new UIObject { Active = false, Components = [new Modal()] });

        foreach (var interrupt in (Action[])[() => dialog.Active = true, UseGamepad, button.Destroy])
        {
            tooltip.ShowTooltipImmediate();
            Assert.Equal("Text", Shown);

            interrupt();
            game.Play(0.05f);
            Assert.Null(Shown);
            dialog.Active = false;
            game.Play(0.05f);
        }
    }

    static TextTooltip Explain(string body) => new(Text.None, Text.Plain(body));

    TextButton AddExplained(string name, Vector2 position, Tooltip tooltip)
    {
        var button = screen.Add(CreateButton(name, position.X, position.Y));
        button.Add(tooltip);
        game.Play(0.05f);
        return button;
    }
}
