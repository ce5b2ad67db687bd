using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests building the 3D scenes of places.</summary>
public class DioramaTests : GameTest
{
    public DioramaTests() => CMSManager.BuildCMSTree().Wait();

    [Fact]
    public void The_scenery_of_a_place_is_visible_from_its_camera_shot()
    {
        var shot = ModelLibrary.Recipes.GetShots("Harbour").First();
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear");
        var camera = World.Add(Diorama.CreateCamera(shot)).Get<Camera>()!;
        var harbour = World.Add(Diorama.Build("Harbour", mood, [camera.Viewpoint]));
        Frame.Step(0.02f);

        var stage = harbour.GetInChildren<Stage>()!.GetAll<Renderer>();
        Assert.Equal(3, stage.Count(static renderer => renderer.IsVisible));        // ground, scenery and books
        Assert.Equal(2, stage.Count(static renderer => !renderer.IsVisible));       // the wings
        Assert.True(stage.OfType<InstancedRenderer>().Single().Instances.Count > 100);

        Assert.True(harbour.Find("goose")!.Get<MeshRenderer>()!.IsVisible);
        Assert.Equal([true, true], harbour.GetAll<SkinnedRenderer>().Take(2).Select(static person => person.IsVisible));
    }

    [Fact]
    public void Components_use_the_empty_spots_and_free_paths_of_a_model()
    {
        ModelLibrary.Recipes.Load([("pier.txt", """
            model pier-trial
            spot pier-end at 1 0 -2 turn 90
            path free pier-walk 0 0 3 0
            """)]);
        Assert.Equal(2, GameScenes.GetObjectNames().Count(static name => name is "pier-end" or "pier-walk"));

        var pier = World.Add(Diorama.BuildAddition("pier-trial", ModelLibrary.Moods.CreateMood("noon")));
        var spot = pier.Find("pier-end")!;
        Assert.Equal(new(1, 0, 2), spot.Position);
        WrittenComponents.Attach<GenericPathFollowerController>(spot, """ "pathToFollow": "pier-walk" """);
        Play(2);
        Assert.Equal(2, spot.Position.X, 0.1f);
    }

    [Theory]
    [InlineData(null, 0, "Fold", "place")]
    [InlineData(10, 0, "Wrenfold", "homecoming")]
    [InlineData(10, 26, "Wrenfold", "homecoming")]
    [InlineData(10, 27, "Wrenfold", "place")]
    [InlineData(80, 4, "Wrenfold", "place")]            // the first day of winter
    public void Wrenfold_is_the_Fold_until_the_wagon_is_home(int? homeOn, int daysSince, string model, string shot)
    {
        Date.Today.SetDate(new(Date.DAYS_PER_YEAR + homeOn.GetValueOrDefault()));
        GameState.SetBool("$wagonHome", homeOn is not null);
        Date.Today.Add(daysSince);

        var set = PlaceSet.Of("Wrenfold");
        Assert.Equal((model, shot), (set.model.Name, set.shot));
        Assert.Equal("Park", PlaceSet.Of("Park").model.Name);
    }

    [Fact]
    public void Signs_are_rebuilt_when_the_language_changes()
    {
        var shot = ModelLibrary.Recipes.GetShots("University").First(static shot => shot.Name == "menu");
        var view = World.Add(Diorama.CreateCamera(shot));
        view.Add(new MainCamera());
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear").WithTag("menu");
        Viewpoint[] views = [view.Get<Camera>()!.Viewpoint];
        var place = World.Add(Diorama.Build("University", mood, views));
        place.Add(new StageRebuilder("University", mood, () => views));
        int english = CountVertices();
        SetLanguage("de");
        Assert.NotEqual(english, CountVertices());            // "Hier" has other vertices than "Here"
        SetLanguage("en");
        Assert.Equal(english, CountVertices());

        int CountVertices() => place.GetInChildren<Stage>()!.GetAll<MeshRenderer>()
            .Sum(static renderer => renderer.Mesh!.Data.Vertices.Count);
    }
}
