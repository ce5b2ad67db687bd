using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how light and weather change over a day and a year.</summary>
public class DaylightTests : GameTest
{
    public DaylightTests()
    {
        CMSManager.BuildCMSTree().Wait();
        WeatherManager.InitAsync();
        GameWorldTimeManager.SetTime(0.5f);
    }

    [Fact]
    public void The_light_changes_smoothly_over_a_day_and_lamps_come_on_one_after_another()
    {
        Date.Today.SetDate(new(10, 1, 0));
        var lamps = ModelLibrary.Recipes.Build("Harbour", ModelLibrary.Moods.CreateMood("dusk")).Lamps;
        int litLamps = 0, stepsWithNewLamps = 0, nightFactorEvents = 0;
        ShaderManager.onNightFactorChanged += () => nightFactorEvents++;
        var before = ShaderManager.ambientTint;

        for (float time = 0; time <= 0.82f; time += 0.002f)
        {
            LightGradients.currentGradient!.Apply(time);
            if (time > 0) Assert.True((ShaderManager.ambientTint - before).AsVector.Length() < 0.02f, $"at {time}");
            before = ShaderManager.ambientTint;

            float night = ShaderManager.nightFactor;
            int litNow = lamps.Count(lamp => lamp.DayIntensity == 0 && lamp.IntensityAt(night) > 0.5f);
            if (litNow > litLamps) stepsWithNewLamps++;
            litLamps = litNow;
        }

        Assert.InRange(stepsWithNewLamps, 8, litLamps);
        Assert.InRange(nightFactorEvents, 50, 150);     // raised only while it gets dark, not all day
        Assert.True(litLamps > 15);
    }

    [Fact]
    public void The_light_tweens_to_another_time_of_day_in_scaled_time()
    {
        LightGradients.currentGradient!.Apply(0.5f);
        var tween = LightGradients.currentGradient.ApplySmooth(1, duration: 2);
        Clock.Scale = 0.5f;
        Play(2);
        Assert.Equal(0.75f, LightGradients.currentPosition, 0.01f);
        Assert.InRange(ShaderManager.nightFactor, 0.5f, 1);
        tween.Stop();                                   // or it would change the light of the next test
    }

    [Fact]
    public void Applying_the_light_of_an_hour_allocates_nothing()
    {
        int hour = 0;
        var lighting = LightGradients.currentGradient!;
        Assert.Equal(0, Allocations.Measure(() => lighting.Apply(hour++ % 10 / 9f), calls: 10));
    }

    [Fact]
    public void A_day_of_a_run_always_has_the_same_weather_and_it_can_be_forecast()
    {
        var forecast = Forecast(28, 112);
        for (int day = 28; day < 140; day++)
        {
            Date.Today.SetDate(new(day));
            Assert.Equal(forecast[day - 28], WeatherManager.todaysWeather);
        }

        Assert.Equal([Weather.Sunny, Weather.Sunny], forecast.Take(2));         // no run begins in the rain
        Assert.Equal(
            [Weather.Sunny, Weather.Fog, Weather.Rain, Weather.Snow, Weather.Storm],
            forecast.Distinct().Order());
        Assert.All(
            forecast.Index().Where(static day => day.Item is Weather.Snow),
            static day => Assert.Equal(Date.SeasonEnum.Winter, new Date(day.Index + 28).SeasonAsEnum));

        GameState.Instance.seed = 8;
        Assert.NotEqual(forecast, Forecast(28, 112));
    }

    [Fact]
    public void The_forecast_of_a_year_can_be_logged_by_day_and_by_weather()
    {
        string year = CaptureLog(WeatherConfig.LogDistributionOverTheYear);
        string snow = CaptureLog(CMSManager.Get<WeatherConfig>("weather_Snow").LogOccurencesOfThisThroughoutTheYear);

        int snowDays = Forecast(84, 28).Count(static weather => weather is Weather.Snow);
        Assert.Contains("Total: 0 in Summer", snow);
        Assert.Contains($"Total: {snowDays} in Winter", snow);
        Assert.Contains("Monday the 0 - Sunny", year);
        Assert.Contains($"Snow: {snowDays} times", year[year.IndexOf("Occurences Year:", StringComparison.Ordinal)..]);
    }

    [Fact]
    public void A_seed_gives_the_same_autumn_on_every_machine() =>
        Assert.Equal("4140100204122211212221220122", string.Concat(Forecast(56, 28).Select(weather => (int)weather)));

    [Fact]
    public void A_fine_Friday_after_a_rainy_day_is_not_taken_for_a_rainy_one()
    {
        var daysOfChange = new List<int>();
        Condition rainyFriday = new Condition[]
        {
            new WeatherCondition { _weathers = [Weather.Rain] },
            new ScheduleCondition { schedule = new() { weekdays = [Date.WeekdayEnum.Friday] } },
        };
        var conditional = new Conditional { condition = rainyFriday, updateImmediately = true };
        conditional.Setup(_ => daysOfChange.Add(Date.Today.TotalDays));

        for (int day = 0; day < 2 * Date.DAYS_PER_YEAR; day++) Date.Today.AdvanceByOne();

        Assert.NotEmpty(daysOfChange);
        Assert.Equal(daysOfChange.Distinct(), daysOfChange);
    }

    [Theory]
    [InlineData(24, 2, 0)]
    [InlineData(26, 2, 0.5f)]           // the first snow
    [InlineData(0, 3, 1)]
    [InlineData(27, 3, 0.25f)]
    [InlineData(0, 0, 0)]
    public void Snow_on_the_ground_and_on_trees_fades_in_and_out_over_a_few_days(int day, int season, float expected)
    {
        Date.Today.SetDate(new(day, season, 1));
        Assert.Equal(expected, ShaderManager.snowFactor);

        int leaf = ModelLibrary.Moods.PaintIndexOf("leaf");
        var today = LightGradients.MixMood("noon").Paints[leaf];
        var snowy = LeafColourIn("winter");
        var bare = LeafColourIn(season == 2 ? "autumn" : "spring");
        Assert.Equal(Colour.Lerp(bare, snowy, expected).B, today.B, 0.001f);

        Colour LeafColourIn(string seasonTag) => ModelLibrary.Moods.CreateMood("noon", seasonTag).Paints[leaf];
    }

    [Fact]
    public void Dynamic_values_and_the_weather_volume_follow_the_time_of_day_and_the_snow()
    {
        SoundGroups.Setup();
        GameWorldTimeManager.SetTime(0.4f);
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));
        World.Add(new SceneObject { Components = [new DaylightAndWeatherSound()] });
        DynamicFloat[] values = [new WorldTime(), new NightFactor(), new SnowFactor()];
        var held = values.Select(static value => value.Setup((Action<float>?)null)).ToList();
        Assert.Equal([0.4f, 0.8f, 0, 0], ReadValues());

        GameWorldTimeManager.SetTime(0.82f);
        Date.Today.SetDate(new(10, 3, 1));
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));
        Assert.Equal([0.82f, 1, 1, -3.1f], ReadValues());

        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm"));
        Assert.Equal(0, ReadValues()[^1]);          // the storm resets the rain's lower volume

        float[] ReadValues()
        {
            Frame.Step(0.02f);
            Assert.True(Mixer.TryGetParameter("WeatherVolume", out float decibels));
            return [.. held.Select(static value => (float)value), MathF.Round(decibels, 1)];
        }
    }

    [Fact]
    public void A_mixer_parameter_rises_evenly_over_the_day_unless_it_has_a_curve()
    {
        SoundGroups.Setup();
        var rising = new MixerFalloffPair { setting = "WeatherVolume", convertToLog = true };
        new LightGradients { moods = [], _mixerFalloffPairs = [rising] }.Apply(0.5f);
        Assert.True(Mixer.TryGetParameter("WeatherVolume", out float decibels));
        Assert.Equal(-6.02f, decibels, 0.01f);
    }

    [Fact]
    public void At_a_place_the_time_of_day_runs_from_morning_to_evening_in_scaled_time()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").GoTo("MarketSquare").OpenShop();
        game.UntilPhase(LocationStateType.VisitorPhase).Play(0.1f);
        float start = GameWorldTimeManager.CurrentTimeNormalized;
        Assert.InRange(start, 0, 0.05f);

        Clock.Scale = 0;
        game.Play(1);
        Assert.Equal(start, GameWorldTimeManager.CurrentTimeNormalized);

        Clock.Scale = 12;
        game.Play(11);
        Assert.Equal(0.85f, GameWorldTimeManager.CurrentTimeNormalized, 0.001f);
        game.GoTo("Map");
    }

    static List<Weather> Forecast(int firstDay, int dayCount) =>
        [.. Enumerable.Range(firstDay, dayCount).Select(day => WeatherManager.GetWeatherOnDay(new(day))!.weather)];
}
