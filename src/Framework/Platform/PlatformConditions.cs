using Engine;

namespace Framework;

/// <summary>
/// A condition that holds while the game runs on a PS5 and something of the system lies in front of it, such as the
/// system's menu.
/// </summary>
public sealed class ApplicationOutOfFocusConditionPS5 : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => Window.OnFocusChanged += changed.IgnoreArgument,
            static changed => Window.OnFocusChanged -= changed.IgnoreArgument),
    ];

    protected override bool EvaluateNonNegated(Date date) =>
        BuildOptions.PS5.IsActive() && !Window.HasFocus;
}

/// <summary>A condition that holds when the graphics driver supports compute shaders.</summary>
public sealed class SupportsComputeShaders : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.HasCompute;
}

/// <summary>
/// A condition that holds when the graphics driver compiles a fragment shader of the folder <c>content/shaders</c>.
/// </summary>
public sealed class SupportsShader : Condition, IValidatable
{
    public required string shader;

    bool? isSupported;

    protected override IEnumerable<IUpdatable> Sources => [];

    string FileName => $"content/shaders/{shader}.frag";

    protected override bool EvaluateNonNegated(Date date) => isSupported ??= new Material(FileName).IsSupported();

    void IValidatable.Validate()
    {
        if (!File.Exists(Path.Combine(AppContext.BaseDirectory, FileName)))
            throw new ContentError($"there is no file {FileName}", $".{nameof(shader)}");
    }
}

/// <summary>A condition that holds when the graphics driver can draw with several samples a pixel (MSAA).</summary>
public sealed class SupportsMSAARenderTextures : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.MaxSamples > 1;
}

/// <summary>A condition that holds when the game is drawn with a given graphics API.</summary>
public sealed class IsGraphicsDeviceType : Condition
{
    public GraphicsApi expectedGraphicDeviceType = GraphicsApi.Metal;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.Api == expectedGraphicDeviceType;
}

/// <summary>A condition that holds when the game runs in real time, and not frame by frame for a test.</summary>
public sealed class RunsInRealTime : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => GameLoop.IsRunning;
}

/// <summary>
/// A condition that holds when the graphics driver can draw the soft shadows of proxy shapes. Elsewhere, blob shadows
/// take their place.
/// </summary>
public sealed class SupportsProxyShadows : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => ProxyShadowRendererFeature.ProxyShadowsSupportedBySystem;
}

/// <summary>
/// A condition that holds when the monitor has such small pixels that the smallest window would be hard to read.
/// </summary>
public sealed class HasDenseDisplay : Condition
{
    const float MinScale = 1.5f;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Display.Scale >= MinScale;
}

/// <summary>A condition that holds when the game is drawn by a software renderer instead of a graphics card.</summary>
public sealed class IsLowEndGPU : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => Gpu.IsSoftware;
}
