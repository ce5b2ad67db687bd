using Xunit;

namespace Engine.Tests;

/// <summary>Tests which objects modal layers block, and how the pointer and alerts obey them.</summary>
public sealed class ModalTests : EngineTest
{
    readonly Canvas canvas = World.Add(new Canvas());

    public override void Dispose()
    {
        InputPlayer.Instance = null;
        base.Dispose();
    }

    [Theory]
    [InlineData("world", true)]
    [InlineData("lower canvas", true)]
    [InlineData("earlier branch", true)]
    [InlineData("parent", true)]
    [InlineData("layer", false)]
    [InlineData("child", false)]
    [InlineData("later branch", false)]
    [InlineData("higher canvas", false)]
    [InlineData("inside exempt", false)]
    public void A_layer_blocks_what_is_drawn_behind_it(string name, bool isBlocked)
    {
        World.Add(new Canvas("higher canvas") { Order = 1 });
        World.Add(new Canvas("lower canvas") { Order = -1 });
        var exempt = World.Add(new SceneObject("world")).Add(new SceneObject { Children = [new("inside exempt")] });
        canvas.Add(new UIObject()).Add(new UIObject()).Add(new UIObject("earlier branch"));
        canvas.Add(new UIObject("parent")).Add(new UIObject("layer")
        {
            Components = [new Modal { Exempt = exempt }],
            Children = [new UIObject("child")],
        });
        canvas.Add(new UIObject("later branch"));

        Assert.Equal(isBlocked, ModalStack.IsBlocked(World.Find(name)!));
    }

    [Fact]
    public void The_layer_drawn_in_front_is_on_top_whichever_opened_last_until_it_fades_out()
    {
        var back = canvas.Add(new UIObject { Active = false, Components = [new Modal()] });
        var front = canvas.Add(new UIObject { Components = [new Modal()] });
        back.Active = true;
        Assert.Same(front, ModalStack.Top?.Object);

        front.IsLeaving = true;
        Assert.Same(back, ModalStack.Top?.Object);
    }

    [Fact]
    public void A_layer_that_opens_during_a_drag_ends_the_drag()
    {
        var slider = canvas.Add(new Slider { Size = new(400, 60) });
        SimulatedInput.MoveMouseTo(canvas.CanvasToScreen(default));
        SimulatedInput.Press(PointerButton.Left);
        Frame.Step(0.02f);
        DragTo(100);
        float value = slider.Value;

        canvas.Add(new UIObject { Components = [new Modal()] });
        DragTo(-100);
        SimulatedInput.Release(PointerButton.Left);
        Frame.Step(0.02f);
        Assert.True(value > 0.5f);
        Assert.Equal(value, slider.Value);

        void DragTo(float x)
        {
            SimulatedInput.MoveMouseTo(canvas.CanvasToScreen(new(x, 0)));
            Frame.Step(0.02f);
        }
    }

    [Fact]
    public void The_key_press_that_opens_an_alert_does_not_answer_it()
    {
        InputPlayer.Instance = new(new() { actions = [new() { keyboard = ["Enter"] }] });
        InputPlayer.Instance[0].Subscribe(
            InputEventType.ButtonJustPressed,
            _ => Alert.Show(Text.Plain("Quit?"), Text.None, new AlertButton(Text.Plain("Yes"))));
        SimulatedInput.Press(Key.Enter);
        Frame.Step(0.02f);
        SimulatedInput.Release(Key.Enter);
        Frame.Step(0.02f);
        Assert.True(Alert.IsOpen);
    }
}
