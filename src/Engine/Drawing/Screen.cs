namespace Engine;

/// <summary>One step on the way to the finished picture.</summary>
public interface IRenderPass
{
    void Draw();
}

/// <summary>Draws the window's picture: every pass, in the order of the list.</summary>
public static class Screen
{
    public static List<IRenderPass> Passes { get; } = [];

    internal static void Draw()
    {
        (Gpu.Calls, Gpu.Triangles) = (0, 0);
        foreach (var pass in Passes) pass.Draw();
        Window.Show();
    }
}
