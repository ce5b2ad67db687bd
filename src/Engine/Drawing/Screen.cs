using System.Numerics;

namespace Engine;

/// <summary>One step on the way to the finished picture.</summary>
interface IRenderPass
{
    void Draw();
}

/// <summary>The window's picture.</summary>
public static class Screen
{
    /// <summary>What it is made of, from back to front.</summary>
    static readonly IRenderPass[] passes = [new CameraPass(), new InterfacePass()];

    [field: OutlivesRestart("the player's choice")] public static Quality Quality { get; set; } = Quality.High;

    /// <summary>In pixels.</summary>
    public static Vector2 Size => Window.Size;

    internal static void Draw()
    {
        (Gpu.Calls, Gpu.Triangles) = (0, 0);
        GpuObject.DeleteForgotten();
        RenderTarget.Window.Begin(Colour.Black);
        foreach (var pass in passes) pass.Draw();
    }
}
