using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class DioramaTests : GameTest
{
    [Fact]
    public void A_place_is_seen_whole_from_where_its_picture_was_taken()
    {
        var shot = Workshop.Recipes.ShotsOf("Harbour").First();
        var mood = Workshop.Moods.Mix("noon", "summer", "clear");
        var camera = World.Add(Diorama.ToCamera(shot)).Get<Camera>()!;
        var harbour = World.Add(Diorama.Build("Harbour", mood, camera.ToPicture, new Vector2(320, 180)));
        Frame.Step(0.02f);
        var renderers = harbour.GetAll<Renderer>().ToList();
        Assert.Equal(3 + 4 + 8, renderers.Count);       // ground, things and books; clouds and gulls; eight people
        Assert.All(renderers.Take(3 + 4 + 6), renderer => Assert.True(renderer.IsVisible, renderer.ToString()));
        Assert.True(renderers.OfType<InstancedRenderer>().Single().Things.Count > 100);
    }
}
