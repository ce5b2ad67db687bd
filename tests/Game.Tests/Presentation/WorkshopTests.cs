using Xunit;

namespace Game.Tests;

public class WorkshopTests
{
    [Theory]
    [InlineData("harbour")]
    [InlineData("market")]
    [InlineData("park")]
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
}
