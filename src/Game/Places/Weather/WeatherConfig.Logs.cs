using Engine;
using Framework;

namespace Game;

// The forecast of a run's first year as text, by which designers tune the weights.
public sealed partial class WeatherConfig
{
    string ShortName => name.Replace("weather_", "");

    /// <summary>Logs how each day of the year is forecast, and how often each weather comes in every season.</summary>
    public static void LogDistributionOverTheYear()
    {
        List<string> lines = [];
        List<WeatherConfig> year = [];
        for (int season = 0; season < Date.SEASONS; season++)
        {
            var days = ForecastSeason(season);
            lines.Add($"{Date.ToSeason(season)}:");
            lines.AddRange(days.Select(static day => $"{Describe(day.Date)} - {day.Weather.ShortName}"));

            WeatherConfig[] weathers = [.. days.Select(static day => day.Weather)];
            lines.Add($"Occurences {Date.ToSeason(season)}:");
            lines.AddRange(Count(weathers));
            year.AddRange(weathers);
        }

        Log.Message(string.Join('\n', [.. lines, "Occurences Year:", .. Count(year)]));

        static IEnumerable<string> Count(IEnumerable<WeatherConfig> weathers) => weathers
            .CountBy(static weather => weather.ShortName)
            .Select(static entry => $"{entry.Key}: {entry.Value} times");
    }

    /// <summary>Logs for which days of the year this weather is forecast, and how many each season has.</summary>
    public void LogOccurencesOfThisThroughoutTheYear()
    {
        List<string> lines = [];
        for (int season = 0; season < Date.SEASONS; season++)
        {
            var days = ForecastSeason(season).FindAll(day => day.Weather == this);
            lines.Add($"{Date.ToSeason(season)}:");
            lines.AddRange(days.Select(static day => Describe(day.Date)));
            lines.Add($"Total: {days.Count} in {Date.ToSeason(season)}");
        }

        Log.Message(string.Join('\n', lines));
    }

    static List<(Date Date, WeatherConfig Weather)> ForecastSeason(int season)
    {
        List<(Date, WeatherConfig)> days = [];
        for (int day = 0; day < Date.DAYS_PER_SEASON; day++)
        {
            var date = new Date(day, season, year: 0);
            if (TryGetWeatherOnDay(date, out var weather)) days.Add((date, weather));
        }
        return days;
    }

    static string Describe(Date date) => $"{date.ToWeekday()} the {date.day}";
}
