using System.Numerics;
using Engine;
using Framework;
using static Framework.SceneLoader;

namespace Game;

/// <summary>
/// Renders a top-down height map of the scene with the camera on its object, so that shaders can keep snow and rain out
/// from under roofs. The map is rendered once, and again when it is marked dirty.
/// </summary>
public sealed class GroundDepthRenderer : Component
{
    const float CameraHeight = 25;              // metres above the top of the covered box
    const int LowMemoryMegabytes = 3500;        // below this, the map has half the resolution

    /// <summary>
    /// A corner of the world-space box covered by the height map of roofs, which keeps out rain and snow. The box must
    /// be square when seen from above.
    /// </summary>
    public required Vector3 minPos, maxPos;

    /// <summary>
    /// The frequency of the noise that roughens the borders of the areas that roofs shelter from rain and snow.
    /// </summary>
    public float groundNoiseTiling = 1;

    /// <summary>
    /// The distance in metres by which noise displaces the borders of the areas that roofs shelter from rain and snow.
    /// </summary>
    public float groundNoiseStrength = 1;

    /// <summary>The distance in metres below a roof at which its shelter from the weather begins.</summary>
    public float groundHeightOffset;

    /// <summary>The vertical distance in metres over which a roof's shelter fades in.</summary>
    public float groundHeightSpread = 1;

    /// <summary>
    /// The resolution of the top-down height map of roofs, in texels for each metre of half the width that it covers.
    /// </summary>
    public int pixelsPerUnit = 5;

    /// <summary>Whether the height map of roofs will be rendered again in the next late update.</summary>
    public static bool dirty { get; private set; }

    /// <summary>The depth target that holds the height map of roofs; null until the scene becomes visible.</summary>
    public RenderTarget? renderTexture { get; private set; }

    /// <summary>Requests a new height map of roofs. Call after adding, moving or removing a roof.</summary>
    public static void SetDirty() => dirty = true;

    protected override void OnEnabled()
    {
        Object.Get<Camera>()!.Enabled = false;

        if (MainCamera.IsSceneVisibleIn(LoadingState)) Setup();
        else OnLocationLoadingStateChanged += SetupOnFadeIn;
    }

    protected override void OnLateUpdate()
    {
        if (!dirty || renderTexture is null) return;

        dirty = false;
        Object.Get<Camera>()!.Render();
        ShaderValues.Global.Set("_GroundDepthTexture", renderTexture.DepthTexture);
    }

    protected override void OnDisabled()
    {
        OnLocationLoadingStateChanged -= SetupOnFadeIn;
        ShaderValues.Global.Remove("_GroundDepthTexture");
        renderTexture?.Dispose();
        renderTexture = null;
    }

    void SetupOnFadeIn(SceneLoadingState state)
    {
        if (state is SceneLoadingState.FadeIn && renderTexture is null) Setup();
    }

    void Setup()
    {
        float halfWidth = (maxPos.X - minPos.X) / 2;
        float resolutionScale = Device.MemoryMegabytes < LowMemoryMegabytes ? 0.5f : 1;
        int size = (int)MathF.Round(halfWidth * pixelsPerUnit * resolutionScale);
        renderTexture = new(size, size, colourCount: 0, hasDepth: true);

        Object.Position = ((minPos + maxPos) / 2) with { Y = maxPos.Y + CameraHeight };
        Object.Rotation = Rotations.FromDegrees(90, 0, 0);

        var camera = Object.Get<Camera>()!;
        camera.OrthographicHalfHeight = halfWidth;
        camera.Near = CameraHeight;
        camera.Far = CameraHeight + maxPos.Y - minPos.Y;
        camera.Target = renderTexture;

        UpdateProperties();
    }

    void UpdateProperties()
    {
        var values = ShaderValues.Global;
        values.Set("_DepthMin", minPos);
        values.Set("_DepthMax", maxPos);
        values.Set("_GroundNoiseTiling", groundNoiseTiling);
        values.Set("_GroundNoiseStrength", groundNoiseStrength);
        values.Set("_GroundHeightOffset", groundHeightOffset);
        values.Set("_GroundHeightSpread", 1 / MathF.Max(groundHeightSpread, 0.1f));
        SetDirty();
    }
}
