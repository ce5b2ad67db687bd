using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the parts of a report that need no server.</summary>
public sealed class TaskReportTests : GameTest
{
    [Theory]
    [InlineData("see #shop-ui and @art", "shop-ui art")]
    [InlineData("a # alone, #bug and #Bug", "bug")]
    public void A_description_names_tags_each_of_which_is_added_once(string description, string expected)
    {
        var task = new CreateTaskRequest { description = description };
        task.ResolveTagsFromDescription();
        task.AddTag("");
        Assert.Equal(expected, string.Join(' ', task.tags));
    }

    [Theory]
    [InlineData("Player", @"^Player\.txt$")]
    [InlineData("Player.txt", @"^Player\.txt$")]
    [InlineData(null, @"^\d{4}(-\d\d){5}\.txt$")]
    public void A_file_gets_its_extension_once_and_the_time_as_a_default_name(string? name, string expected) =>
        Assert.Matches(expected, TaskAttachment.CreateTextFileAttachment(name, "").FileName);

    [Fact]
    public void A_reply_keeps_the_defaults_of_what_it_lacks()
    {
        var reply = TaskReportReply.Parse("""{"success":true,"id":12}""");
        Assert.Equal((true, "12", "Network Error"), (reply.success, reply.id, reply.error));

        reply = TaskReportReply.Parse("{}");
        Assert.Equal((false, "null", ReportFailure.Refused), (reply.success, reply.id, reply.Failure));
    }

    [Fact]
    public void Margins_are_measured_from_the_edges_of_the_screen() => Assert.Equal(
        new Rectangle(192, 108, 1536, 864),
        ScreenshotUtility.GetAreaWithin(new Vector2(1920, 1080), 0.1f, 0.1f, 0.1f, 0.1f));
}
