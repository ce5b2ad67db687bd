using Engine;

namespace Game;

/// <summary>One of the places that the shop can go to, under the sky of today.</summary>
class PlaceScene : GameScene
{
    const float Evening = 0.85f;

    readonly string place, view;

    /// <param name="place">Its recipe and its sounds have the same name.</param>
    /// <param name="seconds">That a whole day would take; it ends in the evening.</param>
    protected PlaceScene(string address, LocalUIManager screen, string place, string view, string music, float seconds) : base(address, screen)
    {
        (this.place, this.view) = (place, view);
        Add(new OutdoorWeatherRig());
        Add(new SceneSound(music, $"ambience_{place}"));
        Add(new PassingTime(seconds));
    }

    protected override Task BuildPlace() => BuildDiorama(place, view, LightGradients.currentGradient!.GetMoodAt(GameWorldTimeManager.CurrentTimeNormalized));

    sealed class PassingTime(float seconds) : Component
    {
        protected override void OnStarted() => GameWorldTimeManager.SetWorldTimeSmoothDurationBased(Evening, seconds);
        protected override void OnDestroyed() => GameWorldTimeManager.StopBlend();
    }
}

/// <summary>A day at a place.</summary>
sealed class LocationScene(string place) : PlaceScene(place, UIManager.locationUIManager, place, "place", $"music_{place}", seconds: 120)
{
    protected override Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(0);
        return base.BuildPlace();
    }
}
