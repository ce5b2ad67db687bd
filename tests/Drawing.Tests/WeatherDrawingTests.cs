using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests weather under a roof that covers the left half of the view. Snow is red, to stand out.</summary>
public class WeatherDrawingTests : DrawingTest
{
    readonly MeshRenderer roof = new() { Mesh = new(Wall()), Values = [] };

    public WeatherDrawingTests()
    {
        Spawn(roof, new(-2, 1.9f, 0), scale: 4).LocalAngles = new(90, 0, 0);

        var values = ShaderValues.Global;
        values.Set("_ShadowColorTop", Colour.White);
        values.Set("_ShadowColorBottom", Colour.White);
        values.Set("_GlobalSkyFactor", 1);
        values.Set("_TerrainColor", Colour.Red);
        values.Set("_PrecipitationTints", [1, 0, 0, 1, 0, 0, 1, 0, 0]);
    }

    [Theory]
    [InlineData("", 0, false, true)]
    [InlineData("_YPositionOffsetDepthPass", -500, true, true)]
    [InlineData("_DepthMaskTexture", 0, true, true)]
    [InlineData("_Inflation", 1.5f, false, false)]
    public void The_shader_values_of_a_roof_decide_where_snow_settles(
        string uniform, float value, bool hasSnowBelow, bool hasSnowBeside)
    {
        if (uniform == "_DepthMaskTexture") roof.Values!.Set(uniform, SolidTexture(SKColors.Black));
        else roof.Values!.Set(uniform, value);

        AddSlope();
        RenderHeightMap();

        Assert.Equal((hasSnowBelow, hasSnowBeside), (ColourAt(-1, -1).G < 0.3f, ColourAt(1, -1).G < 0.3f));
    }

    [Fact]
    public void Snow_settles_below_what_sways_in_the_wind()
    {
        var bunting = Wall();
        foreach (ref var vertex in CollectionsMarshal.AsSpan(bunting.Vertices))
            vertex = vertex with { Surface = (float)Surface.Sways };
        roof.Mesh = new(bunting);

        AddSlope();
        RenderHeightMap();

        Assert.True(ColourAt(-1, -1).G < 0.3f);
    }

    [Fact]
    public void No_snow_settles_in_a_picture_that_has_a_light_of_its_own()
    {
        AddSlope();
        RenderHeightMap();
        Camera.Enabled = false;

        var light = new MoodTable("moods", "paints\n plaster #FFFFFF\nalways\n _AmbientTint #FFFFFF").CreateMood();
        light.ApplyDuring(Camera.Render);

        using var image = Camera.Target!.ReadPixels();
        Assert.True(image.GetPixel(48, 48).Green > 100, $"{image.GetPixel(48, 48)}");
        Assert.Equal(1, ShaderValues.Global.GetFloat("_GlobalSkyFactor"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Snowflakes_show_neither_below_a_roof_nor_through_a_wall(bool isTimeSliced)
    {
        Screen.Quality = isTimeSliced ? RenderQuality.Low : RenderQuality.High;
        var snow = new PrecipitationVolume { Particle = PrecipitationKind.Flake, Size = new(4, 4, 1), Count = 3000 };
        Spawn(snow, new(0, -2, 0));
        Spawn(WallRenderer(), new(1, -1, -2), scale: 2);
        RenderHeightMap();

        Frame.Step(0.02f);

        using var image = Camera.Target!.ReadPixels();
        Assert.Equal([false, true, false], [HasFlakes(8, 8), HasFlakes(40, 8), HasFlakes(40, 40)]);

        // Searches a square of 16 by 16 pixels.
        bool HasFlakes(int x, int y) => Enumerable.Range(0, 256)
            .Select(i => image.GetPixel(x + i % 16, y + i / 16))
            .Any(pixel => pixel.Red > pixel.Green + 60);
    }

    [Fact]
    public void Snowflakes_are_not_seen_in_front_of_the_printed_margin()
    {
        // The camera looks down at the border of the stage, which then runs through the middle of the picture.
        Camera.OrthographicHalfHeight = null;
        Camera.FieldOfView = 30;
        Camera.Object.LocalPosition = new(0, 5, -5);
        Camera.Object.LocalAngles = new(45, 0, 0);
        ShaderValues.Global.Set("_StageEdge", new Vector2(0.01f, 0));
        Spawn(new PrecipitationVolume { Particle = PrecipitationKind.Flake, Size = new(6, 3, 6), Count = 5000 });

        Frame.Step(0.02f);

        using var image = Camera.Target!.ReadPixels();
        Assert.Equal((true, false), (HasFlakes(fromRow: 0), HasFlakes(fromRow: 34)));

        bool HasFlakes(int fromRow) =>
            Enumerable.Range(0, 30 * 64).Any(i => image.GetPixel(i % 64, fromRow + i / 64).Red > 60);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Mist_is_hidden_by_a_dynamic_object_in_front_of_it(bool isTimeSliced)
    {
        Screen.Quality = isTimeSliced ? RenderQuality.Low : RenderQuality.High;
        Spawn(new PrecipitationVolume { Particle = PrecipitationKind.Mist, Count = 100 }, new(0, 0, 5));
        Spawn(WallRenderer(isDynamic: true), new(1, 0.5f, 0));

        Assert.Equal((true, false), (IsMisty(ColourAt(-1, 0.5f)), IsMisty(ColourAt(1, 0.5f))));

        static bool IsMisty(Colour colour) => colour.R > colour.G + 0.2f;
    }

    static void AddSlope() => World.Add(new SceneObject("slope")
    {
        LocalPosition = new(0, -1, 0),
        LocalAngles = new(65, 0, 0),
        LocalScale = new(4, 2, 1),
        Components = [WallRenderer()],
    });

    static void RenderHeightMap()
    {
        var topDown = new Camera
        {
            OrthographicHalfHeight = 4,
            Near = 1,
            Far = 9,
            Target = new(32, 32, colourCount: 0, hasDepth: true),
            Enabled = false,
        };
        Spawn(topDown, new(0, 5, 0)).LocalAngles = new(90, 0, 0);
        topDown.Render();

        var values = ShaderValues.Global;
        values.Set("_GroundDepthTexture", topDown.Target.DepthTexture);
        values.Set("_DepthMin", new Vector3(-4));
        values.Set("_DepthMax", new Vector3(4));
        values.Set("_GroundHeightSpread", 10);
        values.Set("_GroundHeightOffset", 0.3f);
    }
}
