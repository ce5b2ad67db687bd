using System.Numerics;
using SkiaSharp;
using Xunit;

namespace Engine.Tests;

/// <summary>A roof over the left half of the picture, and snow that is red, to be easily seen.</summary>
public class WeatherDrawingTests : DrawingTest
{
    readonly MeshRenderer roof = new() { Mesh = new(Wall()), Values = [] };

    public WeatherDrawingTests()
    {
        World.Add(new SceneObject { LocalPosition = new(-2, 1.9f, 0), LocalAngles = new(90, 0, 0), LocalScale = new(4), Components = [roof] });
        var values = ShaderValues.Global;
        values.Set("_ShadowColorTop", Colour.White);
        values.Set("_ShadowColorBottom", Colour.White);
        values.Set("_GlobalSkyFactor", 1);
        values.Set("_TerrainColor", Colour.Red);
        values.Set("_FallTints", [1, 0, 0, 1, 0, 0, 1, 0, 0]);
    }

    [Theory]
    [InlineData("", 0, false, true)]
    [InlineData("_YPositionOffsetDepthPass", -500, true, true)]
    [InlineData("_DepthMaskTexture", 0, true, true)]
    [InlineData("_Inflation", 1.5f, false, false)]
    public void Snow_lies_below_a_roof_only_if_that_lets_it_through(string name, float value, bool liesBelow, bool liesBeside)
    {
        if (name.EndsWith("Texture", StringComparison.Ordinal)) roof.Values!.Set(name, Plain(SKColors.Black)); else roof.Values!.Set(name, value);
        World.Add(new SceneObject { LocalPosition = new(0, -1, 0), LocalAngles = new(65, 0, 0), LocalScale = new(4, 2, 1), Components = [new MeshRenderer { Mesh = new(Wall()) }] });
        LookDown();
        Assert.Equal((liesBelow, liesBeside), (ColourAt(-1, -1).G < 0.3f, ColourAt(1, -1).G < 0.3f));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Snow_falls_neither_below_a_roof_nor_through_a_wall_before_it(bool isLow)
    {
        Screen.Quality = isLow ? RenderQuality.Low : RenderQuality.High;
        World.Add(new SceneObject { LocalPosition = new(0, -2, 0), Components = [new PrecipitationVolume { Kind = PrecipitationKind.Flake, Size = new(4, 4, 1), Count = 3000 }] });
        World.Add(new SceneObject { LocalPosition = new(1, -1, -2), LocalScale = new(2), Components = [new MeshRenderer { Mesh = new(Wall()) }] });
        LookDown();
        Frame.Step(0.02f);
        using var picture = Camera.Target!.ReadPixels();
        Assert.Equal([false, true, false], [HasFlakes(8, 8), HasFlakes(40, 8), HasFlakes(40, 40)]);

        bool HasFlakes(int x, int y) => Enumerable.Range(0, 256).Any(i => picture.GetPixel(x + i % 16, y + i / 16) is var dot && dot.Red > dot.Green + 60);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Mist_stays_behind_whoever_walks_before_it(bool isLow)
    {
        Screen.Quality = isLow ? RenderQuality.Low : RenderQuality.High;
        World.Add(new SceneObject { LocalPosition = new(0, 0, 5), Components = [new PrecipitationVolume { Kind = PrecipitationKind.Mist, Count = 100 }] });
        World.Add(new SceneObject { LocalPosition = new(1, 0.5f, 0), Components = [new MeshRenderer { Mesh = new(Wall()), IsDynamic = true }] });
        Assert.Equal((true, false), (IsMisty(ColourAt(-1, 0.5f)), IsMisty(ColourAt(1, 0.5f))));

        static bool IsMisty(Colour colour) => colour.R > colour.G + 0.2f;
    }

    static void LookDown()
    {
        var above = new Camera { OrthographicHalfHeight = 4, Near = 1, Far = 9, Target = new(32, 32, colours: 0, depth: true), Enabled = false };
        World.Add(new SceneObject { LocalPosition = new(0, 5, 0), LocalAngles = new(90, 0, 0), Components = [above] });
        above.Render();
        ShaderValues.Global.Set("_GroundDepthTexture", above.Target.DepthTexture);
        ShaderValues.Global.Set("_DepthMin", new Vector3(-4));
        ShaderValues.Global.Set("_DepthMax", new Vector3(4));
        ShaderValues.Global.Set("_GroundHeightSpread", 10);
        ShaderValues.Global.Set("_GroundHeightOffset", 0.3f);
    }
}
