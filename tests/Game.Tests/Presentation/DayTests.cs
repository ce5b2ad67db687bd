/*
 * Checks what changes with time in the game: daylight and lamps over a day, weather and snow over
 * the year, and the sounds and values that follow them. The constructor builds the content, starts
 * the weather and sets the time to the middle of the day. Tests then move the shared clock, date
 * or weather themselves and read the resulting static state, such as ShaderManager's factors. The
 * last test plays a whole game instead, to see time pass at a real place.
 */
using Engine;
using Xunit;

namespace Game.Tests;

public class DayTests : GameTest
{
    public DayTests()
    {
        CMSManager.BuildCMSTree().Wait();
        WeatherManager.InitAsync();
        GameWorldTimeManager.SetTime(0.5f);
    }

    static float Snow => ShaderManager.snowFactor;

    [Fact]
    public void A_day_passes_without_a_jump_and_lamps_are_lit_one_after_the_other()
    {
        Date.Today.SetDate(new(10, 1, 0));
        var lamps = ModelLibrary.Recipes.Build("Harbour", ModelLibrary.Moods.CreateMood("dusk")).Lamps;
        int lit = 0, moments = 0, darker = 0;
        ShaderManager.onNightFactorChanged += () => darker++;
        var before = ShaderManager.ambientTint;
        // About 410 small steps, fine enough to show a jump in the light or lamps that come on
        // together.
        for (float time = 0; time <= 0.82f; time += 0.002f)
        {
            LightGradients.currentGradient!.Apply(time);
            // The first step is left out because the tint before it stems from the time set
            // earlier and not from a neighbouring moment.
            if (time > 0) Assert.True((ShaderManager.ambientTint - before).AsVector.Length() < 0.02f, $"at {time}");
            before = ShaderManager.ambientTint;
            // Counts lamps that are dark by day and have passed half intensity at the present
            // night factor.
            int now = lamps.Count(static lamp => lamp.DayIntensity == 0 && lamp.IntensityAt(ShaderManager.nightFactor) > 0.5f);
            // Lamps that come on in the same step count as one moment: if five light up together,
            // lit grows by 5 and moments by 1.
            if (now > lit) moments++;
            lit = now;
        }
        Assert.InRange(moments, 8, lit);
        Assert.InRange(darker, 50, 150);            // told while it gets dark, and not all day
        Assert.True(lit > 15);
    }

    [Fact]
    public void The_light_can_glide_to_another_hour_in_game_time()
    {
        LightGradients.currentGradient!.Apply(0.5f);
        LightGradients.currentGradient.ApplySmooth(1, duration: 2);
        Clock.Scale = 0.5f;
        Play(2);
        // Two seconds at half speed are one second of game time, half of the glide. Half the way
        // from 0.5 to 1 is 0.75.
        Assert.Equal(0.75f, LightGradients.currentPosition, 0.01f);
        Assert.InRange(ShaderManager.nightFactor, 0.5f, 1);
    }

    [Fact]
    public void Hours_pass_without_leaving_garbage()
    {
        int hour = 0;
        // The remainder is taken before the division, so ten calls go through 0, 1/9, 2/9 and so
        // on up to 1. None of them may allocate.
        Assert.Equal(0, Allocations.Measure(() => LightGradients.currentGradient!.Apply(hour++ % 10 / 9f), calls: 10));
    }

    [Fact]
    public void A_day_of_a_run_always_has_the_same_weather_and_it_can_be_forecast()
    {
        // The forecast for days 28 to 139 is made before the calendar moves, and the loop then
        // compares it with the weather that each day really brings.
        var forecast = Enumerable.Range(28, 112).Select(static day => WeatherManager.GetWeatherOnDay(new(day))!.weather).ToList();
        for (int day = 28; day < 140; day++)
        {
            Date.Today.SetDate(new(day));
            Assert.Equal(forecast[day - 28], WeatherManager.todaysWeather);
        }
        Assert.Equal([Weather.Sunny, Weather.Sunny], forecast.Take(2));                                                 // nobody begins in the rain
        // Sorted by the order of the enum, which shows that every kind of weather occurs within
        // these 112 days.
        Assert.Equal([Weather.Sunny, Weather.Fog, Weather.Rain, Weather.Snow, Weather.Storm], forecast.Distinct().Order());
        // The index counts from 0 and the forecast starts at day 28, so 28 is added to get the
        // date back.
        Assert.All(forecast.Index().Where(static day => day.Item is Weather.Snow), static day => Assert.Equal(Date.SeasonEnum.Winter, new Date(day.Index + 28).SeasonAsEnum));
        GameState.Instance.seed = 8;
        // The same days under another seed must give another sequence, or the weather would not
        // depend on the run.
        Assert.NotEqual(forecast, Enumerable.Range(28, 112).Select(static day => WeatherManager.GetWeatherOnDay(new(day))!.weather));
    }

    /// <summary>
    /// Each digit is the number of one day's weather, from day 56 to day 83. Any change to how
    /// weather is drawn from a seed, or to the numbers of the enum, breaks this test and would
    /// change the weather of existing runs.
    /// </summary>
    [Fact]
    public void A_seed_gives_the_same_autumn_on_every_machine() =>
        Assert.Equal("4140100204122211212221220122", string.Concat(Enumerable.Range(56, 28).Select(static day => (int)WeatherManager.GetWeatherOnDay(new(day))!.weather)));

    [Fact]
    public void A_fine_Friday_after_a_rainy_day_is_not_taken_for_a_rainy_one()
    {
        var heard = new List<int>();
        Condition rainyFriday = new Condition[] { new WeatherCondition { _weathers = [Weather.Rain] }, new ScheduleCondition { schedule = new() { weekdays = [Date.WeekdayEnum.Friday] } } };
        // Date and weather both change when a day begins. A condition judged between the two, on a
        // Friday that still has Thursday's rain, would turn true and back again and put that day
        // in the list twice.
        new Conditional { condition = rainyFriday, updateImmediately = true }.Setup(_ => heard.Add(Date.Today.TotalDays));
        for (int day = 0; day < 2 * Date.DAYS_PER_YEAR; day++) Date.Today.AdvanceByOne();
        // Without a single rainy Friday in these two years, the comparison below would pass for an
        // empty list.
        Assert.NotEmpty(heard);
        Assert.Equal(heard.Distinct(), heard);
    }

    [Theory]
    [InlineData(24, 2, 0)]
    [InlineData(26, 2, 0.5f)]           // the first snow
    [InlineData(0, 3, 1)]
    [InlineData(27, 3, 0.25f)]
    [InlineData(0, 0, 0)]
    public void Snow_comes_and_goes_in_a_few_days_on_the_ground_and_on_trees_alike(int day, int season, float expected)
    {
        Date.Today.SetDate(new(day, season, 1));
        Assert.Equal(expected, Snow);
        int leaf = ModelLibrary.Moods.PaintIndexOf("leaf");
        Colour Leaf(string word) => ModelLibrary.Moods.CreateMood("noon", word).Paints[leaf];
        // Snow comes out of autumn and melts into spring, so the leaves are compared with autumn
        // in season 2 and with spring otherwise.
        var (now, white, other) = (LightGradients.MixMood("noon").Paints[leaf], Leaf("winter"), Leaf(season == 2 ? "autumn" : "spring"));
        // The snow factor is also the share of the winter colour: at 0.5 the leaves are halfway
        // between autumn and winter. One channel is enough to tell.
        Assert.Equal(Colour.Lerp(other, white, expected).B, now.B, 0.001f);
    }

    [Fact]
    public void Content_and_sounds_follow_the_hours_and_the_snow()
    {
        SoundGroups.Setup();
        GameWorldTimeManager.SetTime(0.5f);
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));
        World.Add(new SceneObject { Components = [new DaylightAndWeatherSound()] });
        DynamicFloat[] values = [new WorldTime(), new NightFactor(), new SnowFactor()];
        // Set up without a callback. Hear converts what is held to numbers each time, so it gets
        // the values of that moment.
        var held = values.Select(static value => value.Setup((Action<float>?)null)).ToList();
        // The order is time, night, snow and then the volume of the weather.
        Assert.Equal([0.5f, 0.8f, 0, 0], Hear());
        GameWorldTimeManager.SetTime(0.82f);
        Date.Today.SetDate(new(10, 3, 1));
        // Rain is set again because a new date brings weather of its own.
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));
        Assert.Equal([0.82f, 1, 1, -3.1f], Hear());
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm"));
        Assert.Equal(0, Hear()[^1]);                // not as soft as the rain has left it

        float[] Hear()
        {
            // One frame lets the held values and the mixer catch up with what the test has just
            // changed.
            Frame.Step(0.02f);
            Assert.True(Mixer.TryGetParameter("WeatherVolume", out float loudness));
            return [.. held.Select(static value => (float)value), MathF.Round(loudness, 1)];
        }
    }

    [Fact]
    public void At_a_place_it_is_morning_first_and_evening_comes_while_the_game_goes_on()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").Click("Harbour").UntilIn("Harbour");
        float start = GameWorldTimeManager.CurrentTimeNormalized;
        Assert.InRange(start, 0, 0.05f);
        Clock.Scale = 0;
        game.Play(1);
        // With the clock stopped, a second of play must not move the hour at all.
        Assert.Equal(start, GameWorldTimeManager.CurrentTimeNormalized);
        Clock.Scale = 12;
        game.Play(10);
        // Ten seconds at twelvefold speed are 120 of game time. The start may vary by 0.05 but the
        // end by just 0.001, so the day has to stop at 0.85 instead of running on.
        Assert.Equal(0.85f, GameWorldTimeManager.CurrentTimeNormalized, 0.001f);
        // Leaving for the map must still work once the evening has come.
        game.Click("Stocking_To_Map").UntilIn("Map");
    }
}
