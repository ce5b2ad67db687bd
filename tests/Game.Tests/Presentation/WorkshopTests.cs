using Engine;
using Xunit;

namespace Game.Tests;

public class WorkshopTests
{
    [Theory]
    [InlineData("Harbour")]
    [InlineData("MarketSquare")]
    [InlineData("Park")]
    [InlineData("map")]
    [InlineData("stocking")]
    [InlineData("advice")]
    public void Places_can_be_built_in_every_mood(string place)
    {
        foreach (string season in new[] { "spring", "summer", "autumn", "winter" })
        {
            var mood = Workshop.Moods.Mix("noon", season, season == "winter" ? "snow" : "rain");
            var model = Workshop.Recipes.Build(place, mood);
            Assert.True(model.Things[BookVerbs.Book].Count > 50);
            Assert.All(model.Mesh.Vertices, vertex => Assert.Equal(1, vertex.Normal.Length(), 0.001f));
            foreach (var who in Workshop.Recipes.InhabitantsOf(place, mood)) Assert.True(who.Model.Mesh.Triangles > 1000);
        }
    }

    [Fact]
    public void The_shelf_that_is_explained_to_designers_can_be_built_and_stands_in_a_place()
    {
        string page = ContentFiles.Read("models", "README.md").First().Text;
        var examples = page.Split('\n').Where(static line => line.StartsWith("    ", StringComparison.Ordinal));
        var recipes = new Recipes(Workshop.Moods, Workshop.Clips);
        BookVerbs.AddTo(recipes, Workshop.Moods);
        recipes.Load([.. ContentFiles.Read("models", "*.txt"), ("README.md", string.Join('\n', [.. examples, "model Yard", "use Park", "use shelf at 2 0 -1 turn 12"]))]);
        var noon = Workshop.Moods.Mix("noon");
        Assert.True(BooksIn("shelf wood=teal") > 5);
        Assert.True(BooksIn("Yard") > BooksIn("Park") + 5);

        int BooksIn(string recipe) => recipes.Build(recipe, noon).Things[BookVerbs.Book].Count;
    }
}
