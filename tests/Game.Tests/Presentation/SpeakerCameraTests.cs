using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the view of a speaking visitor in every place.</summary>
public sealed class SpeakerCameraTests : VisitorDayTest
{
    [Theory]
    [InlineData("MarketSquare")]
    [InlineData("Harbour")]
    [InlineData("Park")]
    [InlineData("University")]
    [InlineData("OldTheatre")]
    [InlineData("Wrenfold")]
    public void A_dialogue_hides_the_feet_of_no_visitor_at_the_shelves(string place)
    {
        const float DialogueTop = 1 - 760 / 1080f;

        Arrive(place);
        DialogManager.StartDialog(CMSManager.Get<DialogSnippet>("snippet_Goose_Greet"));
        foreach (var path in Location.Current!.PathHandler!.browsePathsParent.GetAll<WalkPath>())
        {
            var feet = path.GetPointAtDistance(path.Length);
            ShopCameras.Current!.ShowSpeaker(feet);
            Step(2);
            var position = MainCamera.camera!.ToViewport(feet);
            Assert.True(position.Y > DialogueTop && position.X is > 0.3f and < 0.7f, $"{place}: {position}");
        }
    }
}
