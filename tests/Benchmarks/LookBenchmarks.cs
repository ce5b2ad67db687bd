using System.Diagnostics;
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures making visitors, with a driver that accepts commands and draws nothing.</summary>
static class LookBenchmarks
{
    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(GameScenes.Places.First()).Play(1);

        var spawner = Location.Current!.VisitorSpawnerInstance!;
        var kinds = CMSManager.GetAtomsOfType<VisitorTemplate>().ToList();
        double[] longestFrames =
            [.. Enumerable.Range(0, 100).Select(i => TimeArrival(spawner, kinds[i % kinds.Count]))];

        Figure.Report("the longest frame while the first visitor is made", longestFrames[0], 4, "ms");
        Figure.Report("    while a later one is made, median", Figure.Median(longestFrames), 4, "ms");
        Figure.Report("    at worst", longestFrames[1..].Max(), 4, "ms");
    }

    /// <summary>
    /// Returns the longest frame in milliseconds from creating a visitor until the mesh has been drawn.
    /// </summary>
    static double TimeArrival(VisitorSpawner spawner, VisitorTemplate kind)
    {
        long start = Stopwatch.GetTimestamp();
        var visitor = spawner.CreateVisitor(kind)!;
        var body = visitor.characterVisualization!.Body;
        visitor.Enabled = false;
        visitor.Object.Position = World.Get<Wagon>()!.Position;         // in view, so that the mesh is uploaded

        double longest = Stopwatch.GetElapsedTime(start).TotalMilliseconds + Figure.TimeDrawnFrame();
        while (body.Mesh is null) longest = Math.Max(longest, Figure.TimeDrawnFrame());

        visitor.Object.Destroy();
        return longest;
    }
}
