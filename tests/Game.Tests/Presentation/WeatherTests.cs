using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

public class WeatherTests : GameTest
{
    static readonly WeatherTile rain = new() { piece = PrecipitationKind.Drop, count = 10, seconds = 2 };
    static ShaderValues Told => ShaderValues.Global;

    [Fact]
    public void Tiles_are_laid_in_rows_and_only_when_the_weather_is_another()
    {
        int changes = 0;
        WeatherDisplayManager.onWeatherChanged += () => changes++;
        var air = World.Add(new SceneObject { LocalPosition = new(1, 0, 0), Components = [new WeatherDisplayManager { depth = 3, depthSpacing = 0.5f }] });
        WeatherDisplayManager.SetWeather(rain);
        WeatherDisplayManager.SetWeather(rain);
        Assert.Equal((30, 1), (air.Children.Count, changes));
        Assert.Equal([new(2.25f, 0, 1.25f), new(2.25f, 2, 4.25f), new(2.25f, 4, 7.25f), new Vector3(4.75f, 0, 1.25f)], air.Children.Take(4).Select(static tile => tile.Position));
        WeatherDisplayManager.SetWeather(null);
        Assert.Equal((0, 2), (air.Children.Count, changes));
    }

    [Fact]
    public void A_tile_follows_the_hour_while_it_is_in_view_and_rests_otherwise()
    {
        var view = World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        var fall = World.Add(rain.Build(new(0, 0, 20))).Get<PrecipitationVolume>()!;
        (WeatherDisplayManager.densityMultiplier, WeatherDisplayManager.fallSpeedMultiplier) = (0.5f, 3);
        Play(1);
        Assert.Equal((true, 5), (fall.IsRunning, fall.Count));
        Assert.Equal(1.5, fall.Cycles, 0.05);
        view.LocalAngles = new(0, 180, 0);
        Play(0.02f);
        WeatherDisplayManager.densityMultiplier = 1;
        Play(0.02f);
        Assert.Equal((false, 5), (fall.IsRunning, fall.Count));
    }

    [Fact]
    public void Rain_falls_at_a_place_and_stays_there_when_the_shop_leaves()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));
        game.Click("Harbour").Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn).Play(0.02f);
        Assert.InRange(World.GetAll<PrecipitationVolume>(activeOnly: true).Count, 20, World.GetAll<PrecipitationVolume>().Count - 20);           // before the cover opens
        Assert.Equal((true, 1, true), (Told.Has("IS_RAINING_ON"), ShaderManager.rainFactor, Told.Has("_GroundDepthTexture")));
        game.UntilIn("Harbour").Click("Stocking_To_Map").UntilIn("Map");
        Assert.Equal((false, 0, false), (Told.Has("IS_RAINING_ON"), ShaderManager.rainFactor, Told.Has("_GroundDepthTexture")));
    }

    [Theory]
    [InlineData(true, true, 0.6f, 0.6f)]
    [InlineData(false, false, 0, 0.2f)]
    public void What_has_fallen_lies_on_the_ground_and_on_things(bool isSnow, bool isAlike, float snow, float onThings)
    {
        ShaderManager.snowFactor = 1;
        new GroundCoverage { isSnow = isSnow, groundFactor = 0.6f, skyFactor = 0.2f, skyFactorIsGroundFactor = isAlike }.Apply();
        Assert.Equal((snow, 0.6f, onThings), (ShaderManager.snowFactor, Told.GetFloat("_GlobalGroundFactor"), Told.GetFloat("_GlobalSkyFactor")));
    }

    [Fact]
    public void The_ground_is_looked_at_again_when_a_roof_changes()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        Assert.False(GroundDepthRenderer.dirty);
        World.Add(new SceneObject { Components = [new IgnoreInDepthMask(), new PainterlyObject()] });
        Assert.True(GroundDepthRenderer.dirty);
        game.Play(0.02f);
        Assert.False(GroundDepthRenderer.dirty);
    }

    [Fact]
    public void Shaders_are_told_what_follows_from_light_and_wind()
    {
        (ShaderManager.ambientTint, ShaderManager.windStrength, ShaderManager.windDirection) = (new(0.5f, 1, 0), 2, new(0, 0, 5));
        Assert.Equal((new Colour(0.8f, 1, 0.6f), new Vector4(0, 0, 2, 0)), (Told.GetColour("_AmbientTintUI"), Told.GetVector("_WindDirection")));
        ShaderManager.windDirection = default;
        Assert.Equal(default, Told.GetVector("_WindDirection"));
    }

    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 1)]
    public void Lines_are_drawn_anew_three_times_a_second_even_in_a_pause_unless_the_player_minds(bool minds, int hands)
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu");
        SettingID.RemoveSquiggelyOutlines.TrySetValue(minds);
        Clock.Scale = 0;
        game.Play(0.4f);
        var seen = new HashSet<Vector4>();
        for (int frame = 0; frame <= 200; frame++)
        {
            Frame.Step(0.01f);
            seen.Add(Told.GetVector("_Jitter"));
        }
        Assert.Equal(hands, seen.Count);
    }
}
