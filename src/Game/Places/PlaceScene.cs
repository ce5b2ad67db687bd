using Engine;
using Framework;

namespace Game;

/// <summary>
/// An outdoor scene at one of the shop's places, with today's weather, daylight, music and ambience.
/// </summary>
class PlaceScene : GameScene
{
    readonly string shotName;

    /// <param name="place">Address of the place's own scene, which also names its ambience.</param>
    /// <param name="shotName">Name of the camera shot to look through, or null for that of the place's set.</param>
    protected PlaceScene(string address, LocalUIManager screen, string place, string? shotName, string music)
        : base(address, screen)
    {
        Set = PlaceSet.Of(place);
        this.shotName = shotName ?? Set.shot;
        Add(new OutdoorWeatherRig());
        Add(new SceneSound(music, $"ambience_{place}"));
        Add(new PauseMuffler());
    }

    /// <summary>The model and camera that the place has at present.</summary>
    protected PlaceSet Set { get; set; }

    /// <summary>The light of the place at this hour of today.</summary>
    protected static Mood CurrentMood =>
        WeatherManager.todaysLightGradients!.GetMoodAt(GameWorldTimeManager.CurrentTimeNormalized);

    protected override Task BuildPlace()
    {
        // A model can test for the shot of its set, and so look different for a time. That holds behind the main menu
        // too, which looks at it through a shot of its own.
        var mood = Set.shot == PlaceSet.DefaultShot ? CurrentMood : CurrentMood.WithTag(Set.shot);
        return BuildDiorama(Set.model.Name, shotName, mood);
    }
}
