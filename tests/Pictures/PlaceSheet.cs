/*
 * Builds one sheet with a row for each season and weather that can occur together, and a column
 * for each hour in times. Paint picks the days, and PaintDay appends their pictures to the shared
 * list in reading order, from which Paint works out each position. Paint is for one call per
 * object, as the list is never emptied. Dispose frees the small pictures, while the returned sheet
 * belongs to the caller.
 */
using Engine;
using SkiaSharp;

namespace Game.Tests;

/// <summary>A place in every season and every weather that it has there, from morning to night, on one sheet.</summary>
sealed class PlaceSheet(GameHost game, string place) : IDisposable
{
    static readonly float[] times = [0, 0.45f, 0.7f, 0.82f, 1];

    readonly SKSizeI size = new((int)Screen.Size.X / 2, (int)Screen.Size.Y / 2);
    readonly List<SKBitmap> pictures = [];

    public SKBitmap Paint()
    {
        for (int season = 0; season < Date.SEASONS; season++)
            foreach (var weather in CMSManager.GetAtomsOfType<WeatherConfig>())
                if (weather.weatherWeight.GetPercentage(new(9, season, 1)) > 0) PaintDay(new(9, season, 1), weather);
        // PaintDay adds exactly five pictures, so the division leaves no rest: 35 pictures make 7
        // rows. Picture 12 lands in column 2 of row 2, counted from 0.
        var sheet = new SKBitmap(size.Width * times.Length, size.Height * pictures.Count / times.Length);
        using var canvas = new SKCanvas(sheet);
        for (int i = 0; i < pictures.Count; i++) canvas.DrawBitmap(pictures[i], i % times.Length * size.Width, i / times.Length * size.Height, SKSamplingOptions.Default);
        return sheet;
    }

    public void Dispose() => pictures.ForEach(static picture => picture.Dispose());

    void PaintDay(Date date, WeatherConfig weather)
    {
        Date.Today.SetDate(date);
        WeatherManager.SetWeatherTo(weather);
        _ = SceneLoader.LoadScene(place);
        game.UntilIn(place);
        UIManager.SetUI(null);
        game.Play(0.3f);
        // High quality is on only while pictures are taken, so loading and settling run at the low
        // one.
        Screen.Quality = Quality.High;
        foreach (float time in times)
        {
            GameWorldTimeManager.SetTime(time);
            using var picture = game.Play(0.05f).TakePicture();
            pictures.Add(picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)));
        }
        Screen.Quality = Quality.Low;
    }
}
