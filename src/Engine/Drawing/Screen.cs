using System.Numerics;

namespace Engine;

/// <summary>One step on the way to the finished picture.</summary>
public interface IRenderPass
{
    void Draw();
}

/// <summary>Draws the window's picture: every pass, in the order of the list.</summary>
public static class Screen
{
    [OutlivesRestart("holds nothing of the game")] static InterfacePass? interfacePass;

    public static List<IRenderPass> Passes { get; } = [];

    /// <summary>In pixels; without a window, that of a usual one.</summary>
    public static Vector2 Size => Window.IsOpen ? Window.Size : new(1920, 1080);

    internal static void Draw()
    {
        (Gpu.Calls, Gpu.Triangles) = (0, 0);
        GpuObject.DeleteForgotten();
        foreach (var pass in Passes) pass.Draw();
        (interfacePass ??= new()).Draw();
    }
}
