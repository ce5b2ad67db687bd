using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests focus navigation to and from objects of the 3D world.</summary>
public sealed class WorldFocusTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    const float Distance = 5;

    readonly SceneObject world = World.Add(new SceneObject());
    readonly Camera camera = MainCamera.camera!;

    public override void Dispose()
    {
        world.Destroy();
        base.Dispose();
    }

    [Fact]
    public void The_gamepad_moves_between_buttons_and_world_objects_and_submits_both()
    {
        AddButton("Button", -700, 0);
        AddObject("Door", 0.5f, new BoxCollider());
        AddObject("Visitor", 0.8f, new CapsuleCollider());
        UseGamepad();
        foreach (var direction in (GamepadElement[])[DPadRight, DPadRight, DPadLeft, DPadLeft])
        {
            Press(direction);
            Press(South);
        }

        Assert.Equal(["Door", "Visitor", "Door", "Button"], log);
    }

    [Fact]
    public void The_focus_indicator_frames_a_world_object()
    {
        var door = AddObject("Door", 0.7f, new SphereCollider());
        UseGamepad();
        game.Play(0.3f);

        var frame = World.Get<NavigatableOutline>()!.GetViewportBounds();
        Assert.Equal(0.7f, frame.Centre.X, tolerance: 0.01f);
        Assert.Equal(door.GetViewportRect().Height, frame.Height, tolerance: 0.01f);
    }

    [Fact]
    public void The_hidden_focus_indicator_is_not_in_the_way_of_the_mouse()
    {
        var visitor = AddObject("Visitor", 0.5f, new BoxCollider());
        visitor.InteractionInfo = new() { SubmitVerb = Text.Plain("Say hello"), ShowInOutline = true };
        UseGamepad();
        game.Play(0.3f);
        var verb = World.GetAll<Label>(activeOnly: true).Find(static label => label.ShownText == "Say hello")!;
        var position = verb.GetViewportBounds().Centre * Screen.Size;

        UseMouse();
        game.Play(0.5f);
        var hits = new List<SceneObject>();
        HitTest.Find(position, hits);
        Assert.DoesNotContain(hits, static hit => hit is Tag);
    }

    [Fact]
    public void The_mouse_shows_what_a_click_does_to_a_world_object_until_it_is_clicked()
    {
        var visitor = AddObject("Visitor", 0.5f, new BoxCollider());
        visitor.InteractionInfo = new() { SubmitVerb = Text.Plain("Say hello"), ShowInOutline = true };
        UseMouse();
        SimulatedInput.MoveMouseTo(visitor.GetViewportRect().Centre * Screen.Size);
        game.Play(0.3f);
        Assert.True(IsVerbShown());

        SimulatedInput.Press(PointerButton.Left);
        game.Play(0.1f);
        SimulatedInput.Release(PointerButton.Left);
        game.Play(0.1f);
        Assert.False(IsVerbShown());

        bool IsVerbShown() =>
            World.GetAll<Label>(activeOnly: true).Exists(static label => label.ShownText == "Say hello");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void What_the_button_does_can_be_read_while_the_object_walks_off_the_screen(float x)
    {
        var visitor = AddObject("Visitor", x, new BoxCollider());
        visitor.InteractionInfo = new() { SubmitVerb = Text.Plain("Say hello"), ShowInOutline = true };
        UseGamepad();
        game.Play(0.3f);

        var verb = World.GetAll<Label>(activeOnly: true).Find(static label => label.ShownText == "Say hello")!;
        Assert.InRange(verb.GetViewportBounds().X, 0, 1);
        Assert.InRange(verb.GetViewportBounds().Right, 0, 1);
    }

    [Theory]
    [InlineData("no layer", true)]
    [InlineData("layer", false)]
    [InlineData("exempting layer", true)]
    public void Mouse_and_gamepad_reach_a_world_object_unless_a_layer_blocks_it(string situation, bool isReached)
    {
        var shelf = AddObject("Shelf", 0.5f, new BoxCollider());
        if (situation != "no layer") screen.Add(new Modal { Exempt = situation == "layer" ? null : shelf.Object });

        UseMouse();
        screen.Add(new UIObject("Centre") { Size = new(10, 10) });
        game.Click("Centre");
        Assert.Equal(isReached, shelf.Selected);

        UseGamepad();
        Press(South);
        Assert.Equal(isReached ? ["Shelf", "Shelf"] : [], log);
    }

    [Theory]
    [InlineData(1.5f, Distance, false, "Button")]
    [InlineData(0.5f, -Distance, false, "Button")]      // behind the camera
    [InlineData(1.5f, Distance, true, "Visitor")]
    public void A_world_object_that_leaves_the_screen_loses_the_focus_unless_it_may_keep_it(
        float x, float depth, bool selectOutsideOfScreenBounds, string expected)
    {
        var visitor = AddObject("Visitor", 0.5f, new BoxCollider());
        visitor.selectOutsideOfScreenBounds = selectOutsideOfScreenBounds;
        AddButton("Button", -700, 0);
        UseGamepad();
        Press(DPadRight);
        Assert.Equal("Visitor", Focus);

        visitor.Object.Position = camera.FromViewport(new(x, 0.5f, depth));
        game.Play(0.05f);
        Assert.Equal(expected, Focus);
    }

    [Fact]
    public void The_rectangle_comes_from_all_colliders_or_else_from_the_mesh_or_the_position()
    {
        var single = AddObject("Single", 0.5f, new BoxCollider()).GetViewportRect();
        var doubled = AddObject("Double", 0.5f, new BoxCollider());
        doubled.additionalColliders = [new BoxCollider { Centre = Vector3.UnitX }];
        Assert.Equal(single.X, doubled.GetViewportRect().X, tolerance: 0.001f);
        Assert.Equal(single.Width * 2, doubled.GetViewportRect().Width, tolerance: 0.001f);

        var element = AddObject("Mesh", 0.5f, shape: null);
        Assert.Equal(Vector2.Zero, element.GetViewportRect().Size);

        var cube = new MeshData { Vertices = { new() { Position = new(-0.5f) }, new() { Position = new(0.5f) } } };
        element.Object.Add(element.meshFilter = new MeshRenderer { Mesh = new(cube) });
        Assert.Equal(single, element.GetViewportRect());
    }

    [Theory]
    [InlineData(3, "Right")]
    [InlineData(0.02f, "Right")]
    [InlineData(0.001f, "Left")]
    public void A_selector_focuses_what_is_nearest_to_the_middle_and_stays_there(float reach, string expected)
    {
        var left = AddObject("Left", 0.2f, new BoxCollider());
        AddObject("Right", 0.7f, new BoxCollider());
        AddObject("Behind", 0.5f, new BoxCollider()).Object.Position = camera.FromViewport(new(0.5f, 0.5f, -Distance));
        UseGamepad();
        left.SetSelected();

        int changes = 0;
        void Count(NavigatableElement element) => changes++;
        NavigatableElement.onNavigatableSelected += Count;
        WrittenComponents.Attach<CameraSelector>(
            world.Add(new SceneObject()), FormattableString.Invariant($""" "sqrSelectionDistance": {reach} """));
        game.Play(0.5f);
        NavigatableElement.onNavigatableSelected -= Count;
        Assert.Equal((expected, expected == "Left" ? 0 : 1), (Focus, changes));
    }

    /// <summary>
    /// Adds a focusable object that faces the camera at half the screen's height and logs its name when submitted.
    /// </summary>
    /// <param name="x">Horizontal viewport position, from 0 to 1.</param>
    NavigatableElement3D AddObject(string name, float x, Collider? shape)
    {
        var element = new NavigatableElement3D { onSubmit = new(() => log.Add(name)) };
        var target = new SceneObject(name)
        {
            Position = camera.FromViewport(new(x, 0.5f, Distance)),
            Rotation = camera.Object.Rotation,
            Components = shape is null ? [element] : [shape, element],
        };
        world.Add(target);
        return element;
    }
}
