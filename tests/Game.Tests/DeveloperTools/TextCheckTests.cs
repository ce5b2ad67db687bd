/*
 * Tests the logic behind the text checks without their windows: which splices are played, what
 * counts as a line ID, and which snippets and lines are collected from the scripts. Tests that
 * need dialogues call `Load` first, which compiles `Scripts`, puts a runner and a `DialogManager`
 * into the world and builds the CMS tree from the given snippets. The collecting methods are
 * static and take no source, so they find what `Load` has set up. The last two tests cover a label
 * and the places of test bubbles.
 */
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how the text checks choose, order and show lines of the dialogue scripts.</summary>
public class TextCheckTests : GameTest
{
    // The third line is the longest with its tags, the second without. The last two are in no dialogue box.
    const string Scripts = """
        node Ada_Talk
        Ada: Hello there. #line:00000001
        Ada: Hello there, whoever you may be. #line:10a43dce
        Ada: <color=#9C2B35><b>Hello</b></color>. #line:00000003
        Ada: Hello there, everybody on the other side of the sea! #local #line:00000004
        node Ada_Page
        Ada: Hello there, everybody on the other side of the page! #line:00000005
        """;

    readonly Character ada = new() { name = "char_Ada", CharacterName = "Ada" };

    void Load(params DialogSnippetBase[] snippets)
    {
        // A snippet without a character is spoken by Ada, while one that brings its own keeps it.
        foreach (var snippet in snippets) snippet.character ??= ada;
        var runner = new DialogueRunner
        {
            Project = DialogueCompiler.Compile([("ada.txt", Scripts)], new(typeof(TextCheckTests).Assembly)),
            Variables = new VariableStorage(),
        };
        World.Add(new SceneObject { Components = [runner, new DialogManager { dialogueRunner = runner }] });
        // Snippets share their characters, so Distinct keeps one from entering the tree twice. Ada
        // is appended so that she exists even when no snippet is given.
        var characters = snippets.Select(static snippet => snippet.character!).Append(ada).Distinct();
        CMSManager.BuildCMSTree([.. characters, .. snippets]);
    }

    /// <summary>
    /// A splice of a kind that the script does not allow is left out. A short one has a place of
    /// its own and can go together with a post splice. A full pre splice and a post splice compete
    /// for the one main place, and the post splice wins. Just that case counts as dropped: a pre
    /// splice that was not allowed in the first place does not.
    /// </summary>
    [Theory]
    [InlineData(true, false, "pre", false, "pre", "", false)]
    [InlineData(true, false, "short", true, "", "short", false)]
    [InlineData(false, true, "pre", true, "post", "", false)]
    [InlineData(false, true, "short", false, "", "", false)]
    [InlineData(false, false, "pre", true, "", "", false)]
    [InlineData(true, true, "pre", false, "pre", "", false)]
    [InlineData(true, true, "short", false, "", "short", false)]
    [InlineData(true, true, "short", true, "post", "short", false)]
    [InlineData(true, true, "pre", true, "post", "", true)]
    [InlineData(true, true, "", true, "post", "", false)]
    public void The_script_of_a_dialogue_decides_which_of_the_chosen_splices_are_played(
        bool allowsPre, bool allowsPost, string pre, bool hasPost, string main, string brief, bool isDropped)
    {
        DialogSnippetSplice? preSplice = pre switch
        {
            "pre" => new PreSpliceDialogSnippet { name = pre },
            "short" => new ShortSpliceDialogSnippet { name = pre },
            _ => null,
        };
        var post = hasPost ? new PostSpliceDialogSnippet { name = "post" } : null;
        var choice = new SnippetChoice(new() { name = "main" }, preSplice, post, allowsPre, allowsPost);

        Assert.Equal(main, choice.MainSplice?.name ?? "");
        Assert.Equal(brief, choice.ShortSplice?.name ?? "");
        Assert.Equal(isDropped, choice.IsPreSpliceDropped);
    }

    /// <summary>
    /// Spaces, a leading # and a line break are removed, and "line:" is put in front if it is
    /// missing. Of the digits tried here, 6 and 8 make an ID, while 5 and 9 do not. The text is
    /// rewritten even if it is refused: "Ada: Hello" comes back as "line:Ada:Hello".
    /// </summary>
    [Theory]
    [InlineData("line:0a1b2c3d", "line:0a1b2c3d", true)]
    [InlineData("#line: 0a1b2c3d", "line:0a1b2c3d", true)]
    [InlineData("12ABef", "line:12ABef", true)]
    [InlineData("12345", "line:12345", false)]
    [InlineData("123456789", "line:123456789", false)]
    [InlineData("Ada: Hello", "line:Ada:Hello", false)]
    [InlineData("line:0a1b2c3d\n", "line:0a1b2c3d", true)]
    public void A_copied_text_becomes_the_id_of_a_line_if_it_can_be_one(string copied, string id, bool isId)
    {
        string log = CaptureLog(() => Assert.Equal(isId, TestLines.TryCleanUpLineID(ref copied)));
        Assert.Equal(id, copied);
        // The log must complain exactly when the text is refused.
        Assert.Equal(!isId, log.Contains("is not a line ID", StringComparison.Ordinal));
    }

    [Fact]
    public void Characters_are_listed_with_what_they_say_in_the_dialogue_box_by_kind_and_name()
    {
        // His one snippet is a post splice, and Assert.Single below proves that this gives him no
        // entry.
        var silent = new Character { name = "char_Aaron" };
        Load(
            new DialogSnippet { name = "snippet_Zebra" },
            new DialogSnippet { name = "snippet_Apple", layer = DialogLayer.Cutscene },
            new DialogSnippet { name = "snippet_Page", layer = DialogLayer.UIOnly | DialogLayer.Background },
            new ShortSpliceDialogSnippet { name = "snippet_Aside" },
            new PreSpliceDialogSnippet { name = "snippet_Rain" },
            new PreSpliceDialogSnippet { name = "snippet_Dog" },
            new PostSpliceDialogSnippet { name = "snippet_Bye" },
            new PostSpliceDialogSnippet { name = "snippet_Alone", character = silent });

        var entry = Assert.Single(CharacterWithAllSnippets.CollectAll());
        Assert.Same(ada, entry.character);
        Assert.Equal(["Apple", "Zebra"], entry.dialogSnippets.Select(static snippet => snippet.nodeName));
        // Full pre splices come before short ones and names count within a kind, so Aside stands
        // last despite its A. The node name is the snippet's name without "snippet_".
        Assert.Equal(["Dog", "Rain", "Aside"], entry.pres.Select(static snippet => snippet.nodeName));
        Assert.Equal(["Bye"], entry.posts.Select(static snippet => snippet.nodeName));
    }

    [Theory]
    [InlineData("en", 9, "10a43dce 00000001 00000003")]
    [InlineData("en", 1, "10a43dce")]
    [InlineData("de", 9, "10a43dce")]
    public void The_longest_lines_are_those_of_which_the_player_of_a_language_sees_most(
        string language, int count, string ids)
    {
        // Ada_Page is for the UI alone, so its long line must not appear. Ada_Missing has no node
        // in the script and must be passed over without an error.
        Load(
            new DialogSnippet { name = "snippet_Ada_Talk" },
            new DialogSnippet { name = "snippet_Ada_Page", layer = DialogLayer.UIOnly },
            new DialogSnippet { name = "snippet_Ada_Missing" });
        SetLanguage(language);

        var longest = LocaDebugLongestLinePlayer.FindLongestLines(count);
        Assert.Equal(ids.Split(' ').Select(static id => $"line:{id}"), longest.Select(static line => line.Id));
    }

    [Fact]
    public void Lines_over_heads_are_found_wherever_they_are_spoken()
    {
        // No snippet is loaded, so the line is found through the script and its #local tag. Its
        // text comes without the speaker's name.
        Load();
        var line = Assert.Single(LocalDialogLine.CollectAll());
        Assert.Equal("line:00000004", line.lineID);
        Assert.Equal("Hello there, everybody on the other side of the sea!", line.text);
    }

    [Fact]
    public void A_label_under_test_reads_its_text_anew_in_every_frame()
    {
        int count = 0;
        var label = new Label(Text.Computed(() => $"{count}")) { Components = [new TextRenderTester()] };
        World.Add(new Canvas { Children = [label] });
        // The loop counts with the very variable that the text reads, so the label has to show 1,
        // 2 and 3 one frame after each change.
        for (count = 1; count < 4; count++)
        {
            Frame.Step(0.02f);
            Assert.Equal($"{count}", label.ShownText);
        }
    }

    /// <summary>
    /// Bubbles stand 0.1 apart, so two of them start at -0.05. With seven, the first row runs from
    /// -0.2 to 0.2. The sixth bubble begins a new row 0.1 lower, at -0.2 again: a shorter last row
    /// lines up with the full one and is not centred by itself.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 0)]
    [InlineData(0, 2, -0.05f, 0)]
    [InlineData(4, 7, 0.2f, 0)]
    [InlineData(5, 7, -0.2f, -0.1f)]
    public void Bubbles_stand_in_centred_rows_of_five(int index, int count, float x, float y) =>
        Assert.True(Vector2.Distance(new(x, y), TestSpeechBubble.GetOffset(index, count)) < 0.001f);
}
