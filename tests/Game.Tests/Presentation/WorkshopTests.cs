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
    [InlineData("menu")]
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
    public void The_shelf_that_is_explained_to_designers_can_be_built()
    {
        string page = ContentFiles.Read("models", "README.md").First().Text;
        var recipes = new Recipes(Workshop.Moods, Workshop.Clips);
        BookVerbs.AddTo(recipes, Workshop.Moods);
        recipes.Load([("README.md", string.Join('\n', page.Split('\n').Where(line => line.StartsWith("    ", StringComparison.Ordinal))))]);
        Assert.NotEmpty(recipes.Build("shelf wood=teal", Workshop.Moods.Mix("noon")).Things[BookVerbs.Book]);
    }
}
