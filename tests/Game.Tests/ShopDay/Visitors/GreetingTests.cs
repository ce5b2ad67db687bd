using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests greeting a visitor: the devices, the words, the timing and the place of the bubble.</summary>
public sealed class GreetingTests : CharacterTest
{
    const float Distance = 12;

    public GreetingTests(NavigationFixture fixture) : base(fixture)
    {
        screen.Add(new SpeechBubbleLayer());
        screen.Add(new VisitorGreetingPlayerBubble());
    }

    List<SpeechBubbleDisplay> Answers => screen.GetAll<SpeechBubbleDisplay>(activeOnly: true);

    [Theory]
    [InlineData("mouse")]
    [InlineData("touch")]
    [InlineData("gamepad")]
    public void Every_device_greets_a_visitor(string device)
    {
        var visitor = AddVisitorAt(0.6f, 0.4f);
        var pixel = MainCamera.camera!.ToViewport(visitor.Object.Position + Vector3.UnitY).AsVector2() * Screen.Size;
        if (device == "gamepad")
        {
            AddButton("Button", -700, 0);
            UseGamepad();
            Press(GamepadElement.DPadRight);
            Press(GamepadElement.South);
        }
        else
        {
            // The system makes the first finger act as the mouse too.
            UseMouse();
            if (device == "touch") SimulatedInput.Touch(1, pixel, TouchPhase.Began);
            SimulatedInput.MoveMouseTo(pixel);
            SimulatedInput.Press(PointerButton.Left);
            game.Play(0.05f);
            SimulatedInput.Release(PointerButton.Left);
            if (device == "touch") SimulatedInput.Touch(1, pixel, TouchPhase.Ended);
        }

        game.Play(0.1f);
        Assert.Contains(Assert.Single(Answers).Card.Label.Text.Name, VariantsOf("Greeting_Hello"));
        Assert.True(VisitorGreetingPlayerBubble.IsShowing);
    }

    [Fact]
    public void Only_one_greeting_shows_at_a_time_and_the_same_visitor_needs_a_pause()
    {
        var (first, second) = (GreetingOf(AddVisitorAt(0.3f, 0.4f)), GreetingOf(AddVisitorAt(0.7f, 0.4f)));
        first.OnClicked();
        second.OnClicked();
        Assert.Single(Answers);

        game.Play(first.bubbleShowTime + 0.3f);
        first.OnClicked();
        Assert.Empty(Answers);

        game.Play(0.3f);
        first.OnClicked();
        Assert.Single(Answers);
    }

    [Fact]
    public void Hiding_a_visitor_ends_the_own_greeting_and_no_other()
    {
        var (speaker, bystander) = (AddVisitorAt(0.3f, 0.4f), AddVisitorAt(0.7f, 0.4f));
        GreetingOf(speaker).OnClicked();
        bystander.HandleDisplay(false);
        game.Play(0.3f);
        Assert.True(VisitorGreetingPlayerBubble.IsShowing);

        speaker.HandleDisplay(false);
        game.Play(0.3f);
        Assert.Empty(Answers);
        Assert.False(VisitorGreetingPlayerBubble.IsShowing);

        speaker.HandleDisplay(true);
        GreetingOf(speaker).OnClicked();
        Assert.Single(Answers);
    }

    [Theory]
    [InlineData(0, 0.4f)]
    [InlineData(1.02f, 0.4f)]
    [InlineData(0.5f, 0.9f)]
    [InlineData(0.03f, 0.65f)]
    public void The_answer_stays_on_the_screen_and_clear_of_the_HUD(float x, float y)
    {
        GreetingOf(AddVisitorAt(x, y)).OnClicked();
        game.Play(0.5f);

        var card = Assert.Single(Answers).Card;
        var area = LocationUIManager.GetAreaInsideHud(card.Canvas!.Rectangle);
        Assert.All([card.Rectangle.BottomLeft, card.Rectangle.BottomLeft + card.Rectangle.Size], corner =>
        {
            var point = card.LocalToCanvas(corner);
            Assert.InRange(point.X, area.X - 1, area.Right + 1);
            Assert.InRange(point.Y, area.Y - 1, area.Top + 1);
        });
    }

    static VisitorGreetingSystem GreetingOf(Visitor visitor) => visitor.Object.GetInChildren<VisitorGreetingSystem>()!;

    static string[] VariantsOf(LocalizedString text) => text.GetBaseStrings();

    /// <summary>Adds a visitor whose feet are at a point of the viewport.</summary>
    Visitor AddVisitorAt(float x, float y)
    {
        var visitor = AddVisitor();
        visitor.Object.Position = MainCamera.camera!.FromViewport(new(x, y, Distance));
        game.Play(0.3f);
        return visitor;
    }
}
