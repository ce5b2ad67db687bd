using System.Numerics;
using Engine;
using static Game.SceneLoader;

namespace Game;

/// <summary>Looks down on a place with the camera beside it, once, so that shaders know what is under a roof: no snow lies there, and no rain falls.</summary>
public sealed class GroundDepthRenderer : Component
{
    const float Above = 25;                     // metres from the box up to the camera
    const int SmallMemory = 3500;               // megabytes

    /// <summary>The corners of what it looks at, square when seen from above. Beyond that there are no roofs.</summary>
    public required Vector3 minPos, maxPos;

    public float groundNoiseTiling = 1, groundNoiseStrength = 1;        // how finely, and by how many metres, the borders are blown about
    public float groundHeightOffset, groundHeightSpread = 1;            // metres below a roof at which its shelter begins, and until it is whole
    public int pixelsPerUnit = 5;

    /// <summary>Nothing until the scene can be seen.</summary>
    public RenderTarget? renderTexture { get; private set; }

    public static bool dirty { get; private set; }

    /// <summary>For whoever builds a roof or takes one away.</summary>
    public static void SetDirty() => dirty = true;

    protected override void OnEnabled()
    {
        Object.Get<Camera>()!.Enabled = false;
        if ((LoadingState & MainCamera.enabledStates) != 0) Setup(); else OnLocationLoadingStateChanged += AwaitFadeIn;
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
        OnLocationLoadingStateChanged -= AwaitFadeIn;
        ShaderValues.Global.Remove("_GroundDepthTexture");
        renderTexture?.Dispose();
        renderTexture = null;
    }

    void AwaitFadeIn(SceneLoadingState state)
    {
        if (state is SceneLoadingState.FadeIn && renderTexture is null) Setup();
    }

    void Setup()
    {
        float half = (maxPos.X - minPos.X) / 2;
        int side = (int)MathF.Round(half * pixelsPerUnit * (Device.MemoryMegabytes < SmallMemory ? 0.5f : 1));
        var camera = Object.Get<Camera>()!;
        (Object.Position, Object.Rotation) = (((minPos + maxPos) / 2) with { Y = maxPos.Y + Above }, Rotations.FromDegrees(90, 0, 0));
        (camera.OrthographicHalfHeight, camera.Near, camera.Far) = (half, Above, Above + maxPos.Y - minPos.Y);
        camera.Target = renderTexture = new(side, side, colours: 0, depth: true);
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
