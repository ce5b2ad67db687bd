using System.Numerics;
using Engine;
using Framework;
using Game.Tests;

namespace Benchmarks;

/// <summary>Measures idle frames of the real game, with software OpenGL in a hidden window.</summary>
static class SceneBenchmarks
{
    const int Books = 600;

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        MeasureIdleFrame("the main menu", game.UntilIn(SceneLoader.MAIN_MENU_SCENE));
        MeasureIdleFrame("the map", game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE));
        MeasureIdleFrame("the harbour", game.GoTo("Harbour"));

        var books = World.GetAll<InstancedRenderer>()[0];
        var first = books.Instances[0];
        Screen.Quality = RenderQuality.High;        // not time-sliced, so every frame draws everything
        books.CastsShadow = false;                  // so the books are drawn in one pass only
        int none = CallsWith(0);
        Figure.Report($"{Books} books on its shelves", CallsWith(Books) - none, 1, "calls");

        int CallsWith(int count)
        {
            books.SetInstances([.. Enumerable.Range(0, count).Select(Shifted)]);
            Frame.Step(0);
            return Gpu.DrawCalls;
        }

        MeshInstance Shifted(int i) =>
            first with { Transform = first.Transform * Matrix4x4.CreateTranslation(i * 0.005f, 0, 0) };
    }

    static void MeasureIdleFrame(string scene, GameHost game)
    {
        game.Play(2);
        Figure.MeasurePerCall($"a frame of {scene}", 33_000, static () => Frame.Step(1 / 60f), calls: 15, bytes: 0);
    }
}
