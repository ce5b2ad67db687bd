using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests precipitation tiles, ground coverage and global shader values.</summary>
public class WeatherTests : GameTest
{
    static readonly WeatherTile rain = new() { particle = PrecipitationKind.Drop, count = 10, seconds = 2 };
    static ShaderValues Globals => ShaderValues.Global;

    [Fact]
    public void Tiles_are_laid_in_rows_and_only_when_the_template_changes()
    {
        int changes = 0;
        WeatherDisplayManager.onWeatherChanged += () => changes++;
        var display = new WeatherDisplayManager { depth = 3, depthSpacing = 0.5f };
        var air = World.Add(new SceneObject { LocalPosition = new(1, 0, 0), Components = [display] });

        WeatherDisplayManager.SetWeather(rain);
        WeatherDisplayManager.SetWeather(rain);
        Assert.Equal((30, 1), (air.Children.Count, changes));
        Assert.Equal(
            [new(2.25f, 0, 1.25f), new(2.25f, 2, 4.25f), new(2.25f, 4, 7.25f), new Vector3(4.75f, 0, 1.25f)],
            air.Children.Take(4).Select(static tile => tile.Position));

        WeatherDisplayManager.SetWeather(null);
        Assert.Equal((0, 2), (air.Children.Count, changes));
    }

    [Fact]
    public void A_tile_follows_the_multipliers_while_it_is_in_view_and_is_disabled_otherwise()
    {
        var view = World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        var volume = World.Add(rain.Build(new(0, 0, 20))).Get<PrecipitationVolume>()!;
        WeatherDisplayManager.densityMultiplier = 0.5f;
        WeatherDisplayManager.fallSpeedMultiplier = 3;
        Play(1);
        Assert.Equal((true, 5), (volume.IsRunning, volume.Count));
        Assert.Equal(1.5, volume.Cycles, 0.05);

        view.LocalAngles = new(0, 180, 0);
        Play(0.02f);
        WeatherDisplayManager.densityMultiplier = 1;
        Play(0.02f);
        Assert.Equal((false, 5), (volume.IsRunning, volume.Count));
    }

    [Fact]
    public void An_object_can_have_weather_of_its_own()
    {
        var pond = World.Add(new SceneObject());
        var mist = WrittenComponents.Attach<PrecipitationVolume>(pond, """ "Particle": "Mist", "Count": 10 """);
        WeatherDisplayManager.densityMultiplier = 0.5f;
        Play(0.02f);
        Assert.Equal(10, mist.Count);

        WrittenComponents.Attach<WeatherParticleController>(pond);
        WrittenComponents.Attach<BoundsBasedWeatherParticleController>(pond);
        Play(0.02f);
        Assert.Equal(5, mist.Count);
    }

    [Fact]
    public void Rain_is_set_up_before_a_place_fades_in_and_removed_on_the_map()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));

        _ = SceneLoader.LoadScene("Harbour");
        game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn);
        game.Play(0.02f);
        int tilesInView = World.GetAll<PrecipitationVolume>(activeOnly: true).Count;
        Assert.InRange(tilesInView, 20, World.GetAll<PrecipitationVolume>().Count - 20);
        Assert.Equal((true, 1, true), GetRainState());

        game.UntilIn("Harbour").GoTo("Map");
        Assert.Equal((false, 0, false), GetRainState());

        static (bool, float, bool) GetRainState() =>
            (Globals.Has("IS_RAINING_ON"), ShaderManager.rainFactor, Globals.Has("_GroundDepthTexture"));
    }

    [Theory]
    [InlineData(true, true, 0.6f, 0.6f)]
    [InlineData(false, false, 0, 0.2f)]
    public void Ground_coverage_sets_the_snow_ground_and_sky_factors(bool isSnow, bool isSame, float snow, float sky)
    {
        ShaderManager.snowFactor = 1;
        var coverage = new GroundCoverage
        {
            isSnow = isSnow,
            groundFactor = 0.6f,
            skyFactor = 0.2f,
            skyFactorIsGroundFactor = isSame,
        };

        coverage.Apply();

        Assert.Equal(
            (snow, 0.6f, sky),
            (ShaderManager.snowFactor, Globals.GetFloat("_GlobalGroundFactor"), Globals.GetFloat("_GlobalSkyFactor")));
    }

    [Fact]
    public async Task A_game_that_starts_on_a_day_without_a_light_takes_some()
    {
        await CMSManager.BuildCMSTree();
        foreach (var light in CMSManager.GetAtomsOfType<LightGradients>()) light.weight = 0;
        WeatherManager.InitAsync();
        Assert.NotNull(WeatherManager.todaysLightGradients);
    }

    [Fact]
    public void The_height_map_is_rendered_again_when_a_roof_changes()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        Assert.False(GroundDepthRenderer.dirty);
        var painter = new PainterlyObject();
        World.Add(new SceneObject { Components = [new IgnoreInDepthMask { painter = painter }, painter] });
        Assert.True(GroundDepthRenderer.dirty);
        game.Play(0.02f);
        Assert.False(GroundDepthRenderer.dirty);
    }

    [Fact]
    public void The_UI_tint_and_the_wind_vector_are_derived_from_light_and_wind()
    {
        ShaderManager.ambientTint = new(0.5f, 1, 0);
        ShaderManager.windStrength = 2;
        ShaderManager.windDirection = new(0, 0, 5);
        Assert.Equal(new Colour(0.8f, 1, 0.6f), Globals.GetColour("_AmbientTintUI"));
        Assert.Equal(new Vector4(0, 0, 2, 0), Globals.GetVector("_WindDirection"));

        ShaderManager.windDirection = default;
        Assert.Equal(default, Globals.GetVector("_WindDirection"));
    }

    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 1)]
    public void Line_jitter_changes_three_times_a_second_even_when_paused_unless_turned_off(bool isOff, int expected)
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        SettingID.RemoveSquiggelyOutlines.TrySetValue(isOff);
        Clock.Scale = 0;
        game.Play(0.4f);

        var jitters = new HashSet<Vector4>();
        for (int frame = 0; frame <= 200; frame++)
        {
            Frame.Step(0.01f);
            jitters.Add(Globals.GetVector("_Jitter"));
        }
        Assert.Equal(expected, jitters.Count);
    }
}
