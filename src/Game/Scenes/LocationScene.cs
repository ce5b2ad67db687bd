namespace Game;

/// <summary>The scene of a shop day at one place, starting in the morning.</summary>
sealed class LocationScene(string place) : PlaceScene(
    place, UIManager.locationUIManager, place, shotName: "place", music: $"music_{place}", daySeconds: 120)
{
    protected override Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(0);
        return base.BuildPlace();
    }
}
