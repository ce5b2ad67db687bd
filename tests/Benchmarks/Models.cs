/*
 * Measures the reading of recipes, the building of a market and a visitor, and the animation of
 * thirty visitors, in an order that leaves the cold figures ahead of the repeated ones.
 */
using Engine;
using Game;

namespace Benchmarks;

static class Models
{
    public static void Run()
    {
        LocalizationManager.Setup("en").Wait();         // for the signs
        Figure.Once("movements and recipes read, cold", 150, () => _ = Workshop.Recipes);
        var noon = Workshop.Moods.Mix("noon", "autumn", "rain");
        Figure.Once("the market built, cold", 200, () => Workshop.Recipes.Build("MarketSquare", noon));
        Figure.PerCall("the market built", 50_000, () => Workshop.Recipes.Build("MarketSquare", noon), calls: 2);
        Figure.PerCall("a visitor built", 2_000, () => Workshop.Recipes.BuildFigure("ada umbrella cloth=teal", noon), calls: 10);

        // The list fixes the thirty animators. A lazy query would create new ones in every loop,
        // and those advanced would not be those in the world.
        var visitors = Enumerable.Range(0, 30).Select(_ => new Animator(Workshop.Clips, new("body", (_, _) => "walk"), new("arm", (_, _) => "umbrella"))).ToList();
        foreach (var visitor in visitors) World.Add(new SceneObject { Components = [visitor] });
        Figure.PerCall("30 visitors walk a step", 100, () =>
        {
            foreach (var visitor in visitors) visitor.Advance(0.01f);
        }, calls: 1000, bytes: 0);
        World.Clear();
    }
}
