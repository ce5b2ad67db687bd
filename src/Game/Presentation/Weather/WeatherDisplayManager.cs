using System.Numerics;
using Engine;

namespace Game;

/// <summary>Lays the weather out over a scene in tiles: to the right of its object, and away from the viewer.</summary>
public sealed class WeatherDisplayManager : Component
{
    public const float TEMPLATE_WIDTH = 2.5f, TEMPLATE_DEPTH = 2.5f;

    static WeatherDisplayManager? _instance;

    public float width = 25;
    public int depth = 1;                       // rows
    public float depthSpacing, heightIncreasePerDepthRow = 2;

    readonly List<SceneObject> _instances = [];
    WeatherTile? currentWeatherTemplate;

    /// <summary>Other tiles have been laid.</summary>
    public static event Action? onWeatherChanged;

    public static float densityMultiplier { get; set; }
    public static float fallSpeedMultiplier { get; set; } = 1;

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
        for (int column = 0; template is not null && column < MathF.Ceiling(width / TEMPLATE_WIDTH); column++)
            for (int row = 0; row < depth; row++)
            {
                var place = new Vector3(TEMPLATE_WIDTH * (column + 0.5f), heightIncreasePerDepthRow * row, TEMPLATE_DEPTH * (row + 0.5f) + depthSpacing * row);
                _instances.Add(Object.Add(template.Build(place)));
            }
    }
}
