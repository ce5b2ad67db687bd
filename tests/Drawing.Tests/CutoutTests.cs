/*
 * Renders an object through a CutoutRenderer with a mood of its own, then checks the picture's
 * alpha and colour, and that the global ambient tint is back afterwards.
 */
using Xunit;

namespace Engine.Tests;

/// <summary>Tests rendering objects with a transparent background.</summary>
public class CutoutTests : DrawingTest
{
    static readonly Mood light =
        new MoodTable("moods", "paints\n brick #D04020\nalways\n _AmbientTint #FFFFFF").CreateMood();

    [Fact]
    public void Only_the_object_is_opaque_and_the_light_of_the_world_returns()
    {
        Spawn(WallRenderer(), scale: 2);
        ShaderValues.Global.Set("_AmbientTint", Colour.Black);
        Camera.Enabled = false;

        using var renderer = new CutoutRenderer(Camera, 64);
        renderer.Render(light);
        using var image = PlayUntilDone(renderer.Read());

        Assert.Equal(255, image.GetPixel(32, 32).Alpha);
        Assert.Equal(0, image.GetPixel(3, 32).Alpha);
        // Brick is 208 red and 32 blue, while the world's own paints are an even 0.8, so this
        // colour has to come from the mood.
        Assert.True(image.GetPixel(32, 32) is { Red: > 120, Blue: < 80 }, $"{image.GetPixel(32, 32)}");
        Assert.Equal(Colour.Black, ShaderValues.Global.GetColour("_AmbientTint"));
    }
}
