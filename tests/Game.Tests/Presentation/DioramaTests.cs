/*
 * Builds scenes of places from the model recipes, adds them to the world and inspects the
 * renderers they end up with. Both tests first turn a camera shot into a camera, because a scene
 * is built for the viewpoints it is given. One test counts the renderers and checks their
 * visibility, the other compares vertex counts across language changes.
 */
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests building the 3D scenes of places.</summary>
public class DioramaTests : GameTest
{
    [Fact]
    public void The_scenery_of_a_place_is_visible_from_its_camera_shot()
    {
        var shot = ModelLibrary.Recipes.GetShots("Harbour").First();
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear");
        var camera = World.Add(Diorama.CreateCamera(shot)).Get<Camera>()!;
        var harbour = World.Add(Diorama.Build("Harbour", mood, [camera.Viewpoint]));
        Frame.Step(0.02f);
        var renderers = harbour.GetAll<Renderer>().ToList();
        Assert.Equal(3 + 4 + 3, renderers.Count);       // ground, scenery and books; clouds and gulls; three people
        // The list keeps the order of the count above, so taking nine of the ten leaves out the
        // last person, whose visibility is not checked.
        Assert.All(renderers.Take(3 + 4 + 2), renderer => Assert.True(renderer.IsVisible, renderer.ToString()));
        Assert.True(renderers.OfType<InstancedRenderer>().Single().Instances.Count > 100);
    }

    [Fact]
    public void Signs_are_rebuilt_when_the_language_changes()
    {
        var shot = ModelLibrary.Recipes.GetShots("Park").First(static shot => shot.Name == "menu");
        var view = World.Add(Diorama.CreateCamera(shot));
        view.Add(new MainCamera());
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear").WithTag("menu");
        Viewpoint[] views = [view.Get<Camera>()!.Viewpoint];
        var park = World.Add(Diorama.Build("Park", mood, views));
        park.Add(new StageRebuilder("Park", mood, () => views));
        int english = CountVertices();
        SetLanguage("de");
        Assert.NotEqual(english, CountVertices());            // "Bücher" has more vertices than "Books"
        SetLanguage("en");
        Assert.Equal(english, CountVertices());

        // The stage is looked up anew at each count, because a rebuild may have replaced the one
        // found before.
        int CountVertices() => park.GetInChildren<Stage>()!.GetAll<MeshRenderer>()
            .Sum(static renderer => renderer.Mesh!.Data.Vertices.Count);
    }
}
