using System.Numerics;
using Engine;
using Game;
using Game.Tests;

namespace Benchmarks;

/// <summary>What a frame of the real game costs while nobody does anything, drawn by software in a window that nobody sees.</summary>
static class Scenes
{
    const int Books = 600;

    public static void Run()
    {
        GameHost.OpenWindow();
        using var game = new GameHost();
        Watch("the main menu", game.UntilIn(SceneLoader.MAIN_MENU_SCENE));
        Watch("the map", game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE));
        Watch("the harbour", game.Click("Harbour").UntilIn("Harbour"));

        var books = World.GetAll<InstancedRenderer>()[0];
        var first = books.Instances[0];
        (Screen.Quality, books.CastsShadow) = (RenderQuality.High, false);            // all is drawn in every frame, and the books once
        int none = CallsWith(0);
        Figure.Report($"{Books} books on its shelves", CallsWith(Books) - none, 1, "calls");

        int CallsWith(int count)
        {
            books.SetInstances([.. Enumerable.Range(0, count).Select(i => first with { Transform = first.Transform * Matrix4x4.CreateTranslation(i * 0.005f, 0, 0) })]);
            Frame.Step(0);
            return Gpu.DrawCalls;
        }
    }

    static void Watch(string scene, GameHost game)
    {
        game.Play(2);
        Figure.MeasurePerCall($"a frame of {scene}", 33_000, static () => Frame.Step(1 / 60f), calls: 15, bytes: 0);
    }
}
