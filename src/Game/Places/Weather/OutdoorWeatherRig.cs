using Engine;

namespace Game;

/// <summary>
/// The objects that give an outdoor scene its daylight and weather: lighting, sound, puddles, precipitation, and the
/// height map of roofs. Sized for the stage of a place and the cameras in front of it.
/// </summary>
sealed class OutdoorWeatherRig : SceneObject
{
    public OutdoorWeatherRig() : base("outdoors")
    {
        Add(new DaylightAndWeatherSound());
        Add(new PuddleOffsetManager());
        Add(new SceneObject("air")
        {
            LocalPosition = new(-20, -0.1f, -10),
            Components = [new WeatherDisplayManager { width = 40, depth = 7, heightIncreasePerDepthRow = 0 }],
        });
        Add(new SceneObject("roofs")
        {
            Components =
            [
                new Camera(),
                new GroundDepthRenderer
                {
                    minPos = new(-14, -1, -6),
                    maxPos = new(14, 12, 22),
                    pixelsPerUnit = 40,
                    groundNoiseStrength = 0.7f,
                    groundNoiseTiling = 1.5f,
                    groundHeightOffset = 0.4f,
                    groundHeightSpread = 0.15f,
                },
            ],
        });
    }
}
