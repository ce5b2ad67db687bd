namespace Game;

/// <summary>
/// An outdoor scene at one of the shop's places, with today's weather, daylight, music and ambience.
/// </summary>
class PlaceScene : GameScene
{
    readonly string place, shotName;

    /// <param name="place">Name of the place's model recipe, which also names its ambience.</param>
    /// <param name="shotName">Name of the recipe's camera shot to look through.</param>
    protected PlaceScene(string address, LocalUIManager screen, string place, string shotName, string music)
        : base(address, screen)
    {
        this.place = place;
        this.shotName = shotName;
        Add(new OutdoorWeatherRig());
        Add(new SceneSound(music, $"ambience_{place}"));
    }

    protected override Task BuildPlace()
    {
        var mood = WeatherManager.todaysLightGradients!.GetMoodAt(GameWorldTimeManager.CurrentTimeNormalized);
        return BuildDiorama(place, shotName, mood);
    }
}
