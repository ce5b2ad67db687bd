using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class CameraTests : EngineTest
{
    readonly Camera camera = new();
    readonly CameraDirector director = new();
    readonly CameraRig shop = new() { Priority = 1 }, street = new() { FieldOfView = 20 };

    public CameraTests()
    {
        World.Add(new SceneObject { Components = [camera, director] });
        World.Add(new SceneObject { Components = [shop] });
        World.Add(new SceneObject { LocalPosition = new(10, 0, 0), LocalAngles = new(0, 90, 0), Components = [street] });
        Frame.Step(0.1f);
    }

    // Where the camera stands after a quarter, a half, three quarters and the whole of the time.
    [Theory]
    [InlineData(CameraBlendStyle.Linear, 2.5f, 5f, 7.5f, 10f)]
    [InlineData(CameraBlendStyle.EaseInOut, 1.25f, 5f, 8.75f, 10f)]
    [InlineData(CameraBlendStyle.EaseIn, 0.625f, 2.5f, 5.625f, 10f)]
    [InlineData(CameraBlendStyle.HardOut, 5.78f, 8.75f, 9.84f, 10f)]
    [InlineData(CameraBlendStyle.Cut, 10f, 10f, 10f, 10f)]
    public void The_picture_passes_over_in_the_chosen_way(CameraBlendStyle style, params float[] places)
    {
        director.SetBlend(style, seconds: 2);
        street.Priority = 500;
        Clock.Scale = 0;                                                // a paused game can still be looked at
        foreach (float place in places)
        {
            Frame.Step(0.5f);
            Assert.Equal(place, camera.Object.Position.X, 0.01f);
        }
        Assert.Equal((20, 90), (camera.FieldOfView, MathF.Round(camera.Object.LocalAngles.Y)));
    }

    [Fact]
    public void Turning_back_half_way_does_not_jump()
    {
        director.SetBlend(CameraBlendStyle.Linear, seconds: 1);
        street.Priority = 2;
        Frame.Step(0.5f);
        street.Enabled = false;
        Frame.Step(0.1f);
        Assert.Equal(4.5f, camera.Object.Position.X, 0.001f);
        Assert.Same(shop, director.Rig);
    }

    [Fact]
    public void A_rig_glides_after_what_it_follows_before_others_read_the_picture()
    {
        var target = World.Add(new SceneObject { LocalPosition = new(0, 3, 0) });
        float seen = 0;
        Frame.OnCamerasMoved += () => seen = camera.Object.Position.Y;
        shop.Follow = target;
        for (int i = 0; i < 15; i++) Frame.Step(0.1f);
        Assert.Equal(2.97f, shop.Object.Position.Y, 0.001f);            // all but a hundredth after 1.5 seconds
        Assert.Equal(shop.Object.Position.Y, seen);
        shop.Damping = 0;
        Frame.Step(0.1f);
        Assert.Equal(3, seen);
    }

    [Theory]
    [InlineData(6, 1, 0.8f, 0.5f)]
    [InlineData(1, 4, 0.5f, 0.3f)]
    public void A_group_fills_its_share_of_the_picture(float width, float height, float size, float place)
    {
        shop.Group = [World.Add(new SceneObject { LocalPosition = new(width, 0, 20) }), World.Add(new SceneObject { LocalPosition = new(0, height, 20) })];
        (shop.Damping, shop.GroupSize, shop.GroupPlace) = (0, size, new(place, 0.5f));
        Frame.Step(0.1f);
        Vector3 low = camera.ToViewport(new(0, 0, 20)), high = camera.ToViewport(new(width, height, 20));
        Assert.Equal(size, MathF.Max(high.X - low.X, high.Y - low.Y), 0.001f);
        Assert.Equal((place, 0.5f), ((low.X + high.X) / 2, (low.Y + high.Y) / 2), new Near());
    }

    [Fact]
    public void Colliders_take_up_a_rectangle_of_the_picture()
    {
        var thing = World.Add(new SceneObject { LocalPosition = new(0, 0, 10) });
        float metre = camera.ToViewport(new(1, 0, 10)).X - 0.5f;
        Shows(2, 2, new SphereCollider { Radius = 1 });
        Shows(2, 5, new CapsuleCollider { Radius = 1, Height = 5 });
        Shows(3, 1, new BoxCollider { Size = new(3, 1, 0) });
        thing.LocalScale = new(1, 2, 1);
        Shows(4, 4, new SphereCollider { Radius = 1 });                 // stays round

        void Shows(float width, float height, Collider collider)
        {
            var shown = camera.Measure(thing, collider);
            Assert.Equal((width * metre, height * metre * 16 / 9), (shown.Width, shown.Height), new Near());
            Assert.Equal((0.5f, 0.5f), (shown.Centre.X, shown.Centre.Y), new Near());
        }
    }

    class Door : Component, ISubmitHandler { void ISubmitHandler.OnSubmit() => Say("opened"); }

    [Fact]
    public void Things_in_the_world_are_clicked_where_no_interface_lies_before_them()
    {
        World.Add(new SceneObject { LocalPosition = new(1, 0, 10), Components = [new BoxCollider(), new Door()] });
        var place = camera.ToViewport(new(1, 0, 10));
        Hears("opened", () => Click(new(place.X, place.Y)));
        Hears("", () => Click(new(0.5f, 0.5f)));
        World.Add(new Canvas { Children = [new UIObject { Anchor = Anchors.Fill, CatchesPointer = true }] });
        Frame.Step(0.1f);
        Hears("", () => Click(new(place.X, place.Y)));

        static void Click(Vector2 place)
        {
            VirtualHands.MoveTo(place * Window.Size);
            VirtualHands.Press(PointerButton.Left);
            Frame.Step(0.1f);
            VirtualHands.Release(PointerButton.Left);
            Frame.Step(0.1f);
        }
    }

    class Near : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) => MathF.Abs(a.Item1 - b.Item1) + MathF.Abs(a.Item2 - b.Item2) < 0.001f;
        public int GetHashCode((float, float) _) => 0;
    }
}
