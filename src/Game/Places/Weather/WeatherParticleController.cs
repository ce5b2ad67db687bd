using Engine;

namespace Game;

/// <summary>
/// Enables one volume of weather particles, such as rain, while it is in view, and scales its density and falling speed
/// by the global weather multipliers.
/// </summary>
public sealed class WeatherParticleController : Component, IContentComponent
{
    const float MinDensity = 1e-5f;

    public required PrecipitationVolume myParticleSystem;

    float baseCount;
    float baseSpeed;

    public bool isVisible { get; private set; }

    public void OnVisibilityChanged(bool visible)
    {
        isVisible = visible;
        myParticleSystem.Enabled = visible;
        UpdateValues();
    }

    protected override void OnCreated()
    {
        baseCount = myParticleSystem.Count;
        baseSpeed = myParticleSystem.CyclesPerSecond;
    }

    protected override void OnStarted() => UpdateValues();

    protected override void OnUpdate()
    {
        if (isVisible) UpdateValues();
    }

    void UpdateValues()
    {
        float density = WeatherDisplayManager.densityMultiplier;
        myParticleSystem.Count = density > MinDensity ? baseCount * density : 0;
        myParticleSystem.CyclesPerSecond = baseSpeed * WeatherDisplayManager.fallSpeedMultiplier;
    }
}

/// <summary>Turns on a volume of weather particles, such as rain, from the start, wherever the camera looks.</summary>
public sealed class BoundsBasedWeatherParticleController : Component, IContentComponent
{
    public required WeatherParticleController target;

    protected override void OnStarted() => target.OnVisibilityChanged(true);
}
