using Engine;

namespace Game;

/// <summary>
/// An outdoor scene at one of the shop's places, with today's weather, music, ambience and passing daylight.
/// </summary>
class PlaceScene : GameScene
{
    const float EveningTime = 0.85f;        // normalized time of day at which the clock stops

    readonly string place, shotName;

    /// <param name="place">Name of the place's model recipe, which also names its ambience.</param>
    /// <param name="shotName">Name of the recipe's camera shot to look through.</param>
    /// <param name="daySeconds">Seconds that a full day would last; the clock stops early, in the evening.</param>
    protected PlaceScene(
        string address, LocalUIManager screen, string place, string shotName, string music, float daySeconds)
        : base(address, screen)
    {
        this.place = place;
        this.shotName = shotName;
        Add(new OutdoorWeatherRig());
        Add(new SceneSound(music, $"ambience_{place}"));
        Add(new DayClock(daySeconds));
    }

    protected override Task BuildPlace()
    {
        var mood = LightGradients.currentGradient!.GetMoodAt(GameWorldTimeManager.CurrentTimeNormalized);
        return BuildDiorama(place, shotName, mood);
    }

    /// <summary>Advances the time of day towards the evening for as long as its scene exists.</summary>
    sealed class DayClock(float daySeconds) : Component
    {
        protected override void OnStarted() =>
            GameWorldTimeManager.SetWorldTimeSmoothDurationBased(EveningTime, daySeconds);

        protected override void OnDestroyed() => GameWorldTimeManager.StopBlend();
    }
}
