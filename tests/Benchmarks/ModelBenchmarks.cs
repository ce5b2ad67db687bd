/*
 * Times reading the model recipes, then building a market and a visitor, and last advancing a
 * crowd of animators. The cold figures have to come first, because each later step runs on recipes
 * that are already read and code that is already compiled. One mood serves all the builds, so its
 * making is in none of the figures.
 */
using Engine;
using Framework;
using Game;

namespace Benchmarks;

/// <summary>Measures parsing model recipes, building meshes and animating skeletons.</summary>
static class ModelBenchmarks
{
    public static void Run()
    {
        LocalizationManager.Setup("en").Wait();         // for the signs
        Figure.MeasureOnce("clips and recipes read, cold", 150, () => _ = ModelLibrary.Recipes);
        var noon = ModelLibrary.Moods.CreateMood("noon", "autumn", "rain");
        Figure.MeasureOnce("the market built, cold", 200, () => ModelLibrary.Recipes.Build("MarketSquare", noon));
        // Two calls make a round, so with the warm-up the market is built 2 + 25 * 2 = 52 times.
        Figure.MeasurePerCall("the market built", 50_000,
            () => ModelLibrary.Recipes.Build("MarketSquare", noon), calls: 2);
        Figure.MeasurePerCall("a visitor built", 2_000,
            () => ModelLibrary.Recipes.BuildSkinned("ada umbrella cloth=teal", noon), calls: 10);

        var visitors = Enumerable.Range(0, 30)
            .Select(_ => new Animator(ModelLibrary.Clips,
                new("body", (_, _) => "walk"), new("arm", (_, _) => "umbrella")))
            .ToList();
        foreach (var visitor in visitors) World.Add(new SceneObject { Components = [visitor] });
        Figure.MeasurePerCall("30 visitors walk a step", 100, () =>
        {
            foreach (var visitor in visitors) visitor.Advance(0.01f);
        }, calls: 1000, bytes: 0);
        World.Clear();
    }
}
