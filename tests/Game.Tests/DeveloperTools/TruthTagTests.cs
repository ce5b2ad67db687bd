using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what the tags say about the truth of a line before something has happened, and after it.</summary>
public sealed class TruthTagTests : GameTest
{
    [Theory]
    [InlineData("true_once", "snippet_Ada_Hook", true, false)]          // the line's own node
    [InlineData("true_unless_Ada_Storm", "snippet_Ada_Storm", true, false)]
    [InlineData("true_if_Ada_Storm", "snippet_Ada_Storm", false, true)]
    [InlineData("true_if_letter_Ada", "letter_Ada", false, true)]
    [InlineData("lastline", "snippet_Ada_Storm", true, true)]
    public void A_line_is_true_as_long_as_its_tag_says(string tag, string happening, bool before, bool after)
    {
        CMSManager.BuildCMSTree(
        [
            new DialogSnippet { name = "snippet_Ada_Hook" }, new DialogSnippet { name = "snippet_Ada_Storm" },
            new Letter { name = "letter_Ada" },
        ]);
        Assert.Equal(before, IsTrue());

        var asset = CMSManager.Get<Asset>(happening);
        asset.SetOccured(asset is Letter ? Letter.OC_RECEIVED : DialogSnippetBase.OC_OCCURED);
        Assert.Equal(after, IsTrue());

        bool IsTrue() => TruthTags.FindBroken("Ada_Hook", [tag]) is null;
    }
}
