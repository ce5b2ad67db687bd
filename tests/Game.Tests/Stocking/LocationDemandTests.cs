using Framework;
using Xunit;

namespace Game.Tests;

public sealed class LocationDemandTests : GameTest
{
    [Fact]
    public void Genres_are_ranked_by_the_share_of_the_day_s_visitors_who_favour_them()
    {
        var harbour = new LocationTemplate { name = "harbour", scene = "Harbour" };
        var park = new LocationTemplate { name = "park", scene = "Park" };
        var closedProfile = CreateProfile("feast", harbour, Genre.Drama, Genre.Fact, count: 50, share: 1);
        closedProfile.condition = (Condition)false;
        CMSManager.BuildCMSTree(
        [
            harbour, park, closedProfile,
            CreateProfile("sailors", harbour, Genre.Crime, Genre.Travel, count: 3, share: 1),
            CreateProfile("trippers", harbour, Genre.Travel, Genre.Kids, count: 4, share: 0.25f),
            CreateProfile("parents", park, Genre.Kids, Genre.Fantasy, count: 9, share: 1),
        ]);

        Assert.Equal(
            [(Genre.Travel, 1), (Genre.Crime, 0.75f), (Genre.Kids, 0.25f)], LocationDemand.GetWantedGenres(harbour));
    }

    static LocationVisitorProfile CreateProfile(
        string name, LocationTemplate place, Genre first, Genre second, int count, float share) => new()
        {
            name = name,
            locationTemplates = [place],
            dynamicFloat = share,
            locationVisitorProfiles =
                [new() { Template = new() { preference01 = first, preference02 = second }, count = count }],
        };
}
