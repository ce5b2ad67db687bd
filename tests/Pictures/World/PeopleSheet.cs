using System.Numerics;
using Engine;

namespace Game.Tests;

/// <summary>The plain stage and the long lens for pictures of people who stand in rows above each other.</summary>
static class PeopleSheet
{
    const float FieldOfView = 6;                // degrees
    const float Margin = 1.04f;

    /// <summary>Empties the world, builds the stage at summer noon, and returns its camera.</summary>
    /// <param name="height">The height in metres of all rows together.</param>
    /// <param name="width">The width in metres that a 16:9 picture shows at least.</param>
    public static SceneObject SetUp(float height, float width = 0)
    {
        const string Recipe = "PeopleSheet";
        if (!ModelLibrary.Recipes.ModelNames.Contains(Recipe))
            ModelLibrary.Recipes.Load([("people", $"model {Recipe}\npage 90 90 paper\nbox sky 60 30 .1 at 0 0 -2.4")]);

        World.Clear();
        var mood = ModelLibrary.Moods.CreateMood("noon", "summer", "clear");
        var centre = new Vector3(0, height / 2, 0);
        float shownHeight = MathF.Max(height, width / Diorama.ShotAspect) * Margin;
        float distance = shownHeight / 2 / MathF.Tan(float.DegreesToRadians(FieldOfView) / 2);
        var shot = new CameraShot("", centre + new Vector3(0, 0.08f, -1) * distance, centre, FieldOfView);
        World.Add(new Stage(Recipe, mood));
        mood.Apply();
        return World.Add(Diorama.CreateCamera(shot));
    }
}
