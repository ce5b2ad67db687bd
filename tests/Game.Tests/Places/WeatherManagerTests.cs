using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class WeatherManagerTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn("MainMenu");

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_weather_is_recorded_once_a_day_and_its_item_is_there_only_in_that_weather()
    {
        var sky = new SlotReference { name = "slot_Sky" };
        var (sunny, rain) = (GetWithItem("weather_Sunny"), GetWithItem("weather_Rain"));

        WeatherManager.SetWeatherTo(rain);
        Assert.Equal((Weather.Rain, rain.weatherItem), (DayData.Today.weather, sky.GetItem()));

        game.GoTo("StockingScreen");
        Assert.True(rain.TryGetOccurence(WeatherConfig.OC_OCCURED, out var record));
        Assert.Equal(1, record.occurenceCount);

        GameState.QueueFinishDayUpdate();
        game.GoTo("Map");                           // the second day of a run is always sunny
        Assert.Equal([Weather.Rain, Weather.Sunny], StatisticsData.Instance.days.Select(static day => day.weather));
        Assert.Equal(sunny.weatherItem, sky.GetItem());

        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Fog"));
        Assert.Null(sky.GetItem());

        WeatherConfig GetWithItem(string name)
        {
            var config = CMSManager.Get<WeatherConfig>(name);
            config.weatherSlot = sky;
            config.weatherItem = new() { name = $"item_{name}" };
            return config;
        }
    }

    [Fact]
    public void The_lighting_may_depend_on_the_place_and_a_place_is_built_in_its_light()
    {
        var fog = CMSManager.Get<LightGradients>("light_Fog");
        fog.weight = CMSManager.MANDATORY_PICK_WEIGHT_THRESHOLD;
        fog.conditional = new CurrentLocationCondition
        {
            locationTemplate = CMSManager.Get<LocationTemplate>("location_MarketSquare"),
        };

        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.NotEqual(fog, WeatherManager.todaysLightGradients);

        LightGradients? builtIn = null;
        SceneLoader.OnLocationLoadingStateChanged += state =>
        {
            if (state is SceneLoader.SceneLoadingState.LoadingScene) builtIn = WeatherManager.todaysLightGradients;
        };
        game.GoTo("MarketSquare");
        Assert.Equal((fog, fog), (builtIn, WeatherManager.todaysLightGradients));
    }

    [Fact]
    public void An_override_lights_the_scene_until_it_is_taken_away()
    {
        WeatherManager.overrideGradient = CMSManager.Get<LightGradients>("light_Rain");
        Assert.True(ShaderManager.IsRaining);

        WeatherManager.overrideGradient = null;
        Assert.False(ShaderManager.IsRaining);
    }

    [Theory]
    [InlineData(0.05f, 14.45f)]
    [InlineData(0, 0.7225f)]
    public void A_blend_by_speed_takes_the_square_of_its_way_over_the_speed(float speed, float seconds)
    {
        GameWorldTimeManager.SetTime(0);
        double start = Clock.Time;
        new LocationPlayDayWeatherChanges { to = 0.85f, lerpSpeed = speed }.Start(GameplayEffect.None);

        game.Until(static () => GameWorldTimeManager.CurrentTimeNormalized.IsNearly(0.85f));
        Assert.Equal(seconds, Clock.Time - start, 0.05);
    }
}
