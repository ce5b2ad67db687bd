using System.Numerics;
using Engine;

namespace Game;

/// <summary>Fills a scene with a grid of precipitation tiles, extending along +x and +z from its object.</summary>
public sealed class WeatherDisplayManager : Component
{
    /// <summary>The horizontal size in metres of one cell in the grid of rain or snow particle volumes.</summary>
    public const float TEMPLATE_WIDTH = 2.5f, TEMPLATE_DEPTH = 2.5f;

    static WeatherDisplayManager? _instance;

    /// <summary>The width in metres that the scene's grid of rain or snow particle volumes covers.</summary>
    public float width = 25;

    /// <summary>The number of rows in the grid of precipitation tiles.</summary>
    public int depth = 1;

    /// <summary>The gap in metres between two rows of the scene's grid of rain or snow particle volumes.</summary>
    public float depthSpacing;

    /// <summary>
    /// The height in metres by which each row of rain or snow particle volumes lies above the row in front.
    /// </summary>
    public float heightIncreasePerDepthRow = 2;

    readonly List<SceneObject> _instances = [];
    WeatherTile? currentWeatherTemplate;

    /// <summary>
    /// Raised after the scene's weather particle volumes (rain, snow, leaves or mist) were replaced or removed.
    /// </summary>
    public static event Action? onWeatherChanged;

    /// <summary>A global multiplier on the number of weather particles, such as raindrops and snowflakes.</summary>
    public static float densityMultiplier { get; set; }

    /// <summary>
    /// A global multiplier on the falling speed of weather particles, such as raindrops and snowflakes.
    /// </summary>
    public static float fallSpeedMultiplier { get; set; } = 1;

    /// <summary>
    /// Refills the scene's grid of weather particle volumes from an asset that describes the rain, snow, leaves or
    /// mist, or empties it for null. Does nothing if that asset is already shown, or if the scene has no such grid.
    /// </summary>
    public static void SetWeather(WeatherTile? template)
    {
        if (_instance is null || _instance.currentWeatherTemplate == template) return;

        _instance.GenerateRows(template);
        onWeatherChanged.InvokeSafely(nameof(WeatherDisplayManager));
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnDestroyed()
    {
        if (_instance == this) _instance = null;
    }

    void GenerateRows(WeatherTile? template)
    {
        currentWeatherTemplate = template;
        foreach (var tile in _instances) tile.Destroy();
        _instances.Clear();
        if (template is null) return;

        int columnCount = (int)MathF.Ceiling(width / TEMPLATE_WIDTH);
        for (int column = 0; column < columnCount; column++)
        {
            for (int row = 0; row < depth; row++)
                _instances.Add(Object.Add(template.Build(GetTilePosition(column, row))));
        }
    }

    Vector3 GetTilePosition(int column, int row) => new(
        TEMPLATE_WIDTH * (column + 0.5f),
        heightIncreasePerDepthRow * row,
        TEMPLATE_DEPTH * (row + 0.5f) + depthSpacing * row);
}
