using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests instancing, static batching and allocations of a drawn frame.</summary>
public class RenderCostTests : DrawingTest
{
    [Fact]
    public void Instancing_draws_six_hundred_copies_in_one_draw_call()
    {
        int before = CountDrawCalls();
        var books = new InstancedRenderer { Mesh = new(Wall()), CastsShadow = false };
        books.SetInstances([.. Enumerable.Range(0, 600).Select(CreateInstance)]);
        Spawn(books);

        Assert.Equal(before + 1, CountDrawCalls());
        Assert.True(ColourAt(1.3f, 0).R > 0.5f);        // only the last instances reach this far

        static MeshInstance CreateInstance(int i) =>
            new(Matrix4x4.CreateScale(0.8f) * Matrix4x4.CreateTranslation(i / 599f, 0, 0), default);
    }

    [Fact]
    public void Static_batching_saves_draw_calls_and_keeps_the_image()
    {
        var root = World.Add(new SceneObject { LocalPosition = new(0.5f, 0, 0) });
        for (int i = 0; i < 20; i++)
        {
            root.Add(new SceneObject
            {
                LocalPosition = new(-2, 0, i / 10f),
                LocalScale = new(i % 2 * 2 - 1, 1, 1),          // every second one is mirrored
                Components = [WallRenderer()],
            });
        }
        int drawCalls = CountDrawCalls();
        var colour = ColourAt(-1.5f, 0);

        StaticBatch.Combine(root);

        Assert.True(CountDrawCalls() < drawCalls - 30);         // each wall cost two: the scene and the shadow map
        Assert.Equal(colour.R, ColourAt(-1.5f, 0).R, 0.05f);
    }

    [Fact]
    public void A_static_batch_notices_that_something_it_draws_has_been_hidden()
    {
        var root = World.Add(new SceneObject());
        var hidden = root.Add(new SceneObject());
        hidden.Add(new SceneObject { Components = [WallRenderer()] });
        root.Add(new SceneObject { Components = [WallRenderer()] });
        var batch = StaticBatch.Combine(root);
        Assert.False(batch.IsOutdated);

        hidden.Active = false;
        Assert.True(batch.IsOutdated);
    }

    [Theory]
    [InlineData("high")]
    [InlineData("low")]
    public void A_frame_in_which_nothing_changes_allocates_nothing(string quality)
    {
        Screen.Quality = quality == "low" ? RenderQuality.Low : RenderQuality.High;
        var lamps = new LampGroup([new(default, 2, 0, default, 1, 1)]);
        var shadows = new BlobShadowGroup([new(default, Vector2.One, 0)]) { IsDynamic = true };
        World.Add(new SceneObject { Components = [SkinnedWallRenderer(), lamps, shadows] });
        World.Add(new SceneObject { Components = [new SpriteRenderer(), WallRenderer()] });

        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 50));
    }

    [Fact]
    public void An_object_beside_the_view_is_drawn_only_if_its_shadow_falls_into_it()
    {
        ShaderValues.Global.Set("_SunDirection", Vector3.Normalize(new(1, 1, -1)));
        Spawn(WallRenderer(), new(0, 0, 2), scale: 4);
        ColourAt(0, 0);                                             // the first image draws everything
        var (sunlit, callsAlone) = (ColourAt(0.8f, -0.5f).R, Gpu.DrawCalls);

        var caster = Spawn(WallRenderer(), new(2.8f, 1.5f, 0));     // on the side of the sun
        Assert.InRange(ColourAt(0.8f, -0.5f).R, 0, sunlit - 0.1f);

        caster.LocalPosition = new(-2.8f, 1.5f, 0);
        Assert.Equal(sunlit, ColourAt(0.8f, -0.5f).R, 0.01f);
        Assert.Equal(callsAlone, Gpu.DrawCalls);
    }

    static int CountDrawCalls()
    {
        Frame.Step(0.02f);
        return Gpu.DrawCalls;
    }
}
