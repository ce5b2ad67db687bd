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

    [Theory]
    [InlineData("notes.txt", true)]
    [InlineData("empty.txt", false)]
    [InlineData("missing.txt", false)]
    public void A_text_file_is_read_by_the_parts_of_its_path(string name, bool isFound)
    {
        string folder = Directory.CreateTempSubdirectory("wrenfold").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "Notes"));
        File.WriteAllText(Path.Combine(folder, "Notes", "notes.txt"), "Zwölf Birnen");
        File.WriteAllText(Path.Combine(folder, "Notes", "empty.txt"), "");

        Assert.Equal(isFound, AppDataFile.TryGet(out string text, folder, "Notes", name));
        Assert.Equal(isFound ? "Zwölf Birnen" : "", text);
        Assert.Equal(isFound, AppDataFile.TryGet(out TaskAttachment? attachment, folder, "Notes", name));
        Assert.Equal(isFound ? name : null, attachment?.FileName);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void The_captured_log_has_the_latest_lines_and_stack_traces()
    {
        LogReceiver.Receive(LogLevel.Message, new('x', 400_001));
        LogReceiver.Receive(LogLevel.Warning, "the last line before it is too long");
        LogReceiver.Receive(LogLevel.Error, "no pears");
        Assert.StartsWith("Warning: the last line before it is too long\nError: no pears\nTrace: ",
            LogReceiver.GetLog(), StringComparison.Ordinal);
        Assert.Contains(nameof(The_captured_log_has_the_latest_lines_and_stack_traces),
            LogReceiver.GetLog(), StringComparison.Ordinal);
    }
}
