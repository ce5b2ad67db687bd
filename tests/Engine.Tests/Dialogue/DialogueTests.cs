using System.Text;
using System.Text.RegularExpressions;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests compiling and running dialogue scripts.</summary>
public partial class DialogueTests : EngineTest
{
    [Theory]
    [InlineData("Pim: Hop!\n: The wren hums.\n: Note: no bees.", "Pim: Hop! / The wren hums. / Note: no bees.")]
    [InlineData("Ada: Ferry goes at 10:30. <b>Now.</b> // she means it", "Ada: Ferry goes at 10:30. <b>Now.</b>")]
    [InlineData("Pim: {1 + 2} in {GetSeason()}, {Half(5)} {$met}", "Pim: 3 in autumn, 2.5 false")]
    [InlineData("set $pears = 2\nset $pears = $pears * 3 - 1 - 2 % 2\n: {$pears} {-$pears + 10 / (1 + 1)}", "5 0")]
    [InlineData("set $met = true\nif $met == true and not ($pears > 0 or GetMoney() != 50)\n  : Yes.", "Yes.")]
    [InlineData("set $met = true\nset $met = false\nif $met\n  : Yes.\nelse\n  : No.", "No.")]
    [InlineData("if $pears > 0\n\t: a\nelse if IsSeason(\"Autumn\")\n\t: b\n\n\t: c\nelse\n\t: d\n: e", "b / c / e")]
    [InlineData("if false -> Rain\nelse if $back == \"\" -> {GetSpliceNode()}\n: dry", "Rain falls.")]
    [InlineData("set $back = \"Rain\"\n-> {$back}", "Rain falls.")]
    [InlineData(": a\nend\n: b", "a")]
    [InlineData("AddMoney 5\nAddMoney {2 + 3}\nSetToggle \"toggle_A B\" true\nSetToggle $pears {$met}\nSetVolume 0.5",
        "+5 / +5 / toggle_A B True / $pears False / 0.5")]
    [InlineData("SetToggle {GetSeason()}_{1}{2} false", "autumn_12 False")]
    public void Statements_and_expressions_produce_the_expected_output(string lines, string expected)
    {
        Start($"node Start\n{lines}\nnode Rain\n: Rain falls.", new RecordingView());
        Assert.Equal($"( / {expected} / )", string.Join(" / ", output));
    }

    [Theory]
    [InlineData("0", "Hop. | (Pay 99 marks.) | Tea: yes. / hopped / after")]
    [InlineData("2", "Hop. | (Pay 99 marks.) | Tea: yes. / Green | Black / after")]
    [InlineData("21", "Hop. | (Pay 99 marks.) | Tea: yes. / Green | Black / bitter / after")]
    public void The_chosen_answer_plays_its_body_and_then_the_script_continues(string choices, string expected)
    {
        Start("""
            node Start
            * Hop.
                : hopped
            * [GetMoney() >= 99] Pay {90 + 9} marks.
                : paid
            * Tea: yes.
                * Green
                * Black
                    : bitter
            : after
            """, new RecordingView([.. choices.Select(digit => digit - '0'), 0]));
        Assert.Equal($"( / {expected} / )", string.Join(" / ", output));
    }

    [Fact]
    public void An_answer_that_is_not_available_cannot_be_chosen()
    {
        Start("node Start\n* [false] Pay.\n  AddMoney -5\n* Leave.\n  : left",
            new RecordingView(0), new RecordingView(1));
        Assert.Equal("( ( (Pay.) | Leave. (Pay.) | Leave. left left ) )", string.Join(' ', output));
    }

    [Theory]
    [InlineData("AddMony 5", "there is no command 'AddMony': did you mean 'AddMoney'?")]
    [InlineData("Pim I am not a command.", "there is no command 'Pim'; a speaker is one word, a colon and a space")]
    [InlineData("AddMoney", "AddMoney takes amount")]
    [InlineData("AddMoney 5 6", "AddMoney takes amount")]
    [InlineData("AddMoney many", "amount is a whole number, not 'many'")]
    [InlineData("AddMoney $pears", "amount is a whole number, not '$pears': put a variable in braces")]
    [InlineData("SetVolume 0,5", "value is a number, not '0,5'")]
    [InlineData("AddMoney {GetSeason()}", "amount is a whole number, not a text")]
    [InlineData("SetToggle \"a b", "the closing quote is missing")]
    [InlineData(": {GetMony()}", "there is no function 'GetMony': did you mean 'GetMoney'?")]
    [InlineData(": {IsSeason()}", "IsSeason takes name")]
    [InlineData(": {IsSeason(\"a\", 2)}", "IsSeason takes name")]
    [InlineData(": {Half(\"a\")}", "number is a whole number, not a text")]
    [InlineData(": {GetMoney() and $met}", "'and' cannot be applied to a number and true or false")]
    [InlineData(": {GetMoney(}", "GetMoney takes no arguments")]
    [InlineData(": {1", "'}' is expected here, not the end")]
    [InlineData(": {Autumn}",
        "'Autumn' is not a value: texts need quotes, variables begin with $, functions end with ()")]
    [InlineData("if $pears\n  : a", "a condition must be true or false, not a number")]
    [InlineData("if $pears = 1\n  : a", "use '==' to compare two values")]
    [InlineData("$pears = 1", "use 'set' to change a variable: set $pears = ...")]
    [InlineData("set $pear = 1", "$pear is not declared: did you mean '$pears'?")]
    [InlineData("set $met = 1", "$met is true or false, not a number")]
    [InlineData("declare $new = 5", "a variable must start as 0, false or \"\": declare $pears = 0")]
    [InlineData("declare $met = false", "'$met' is already defined in a.txt(2)")]
    [InlineData("node Start\n: again", "'Start' is already defined in a.txt(4)")]
    [InlineData("node My Shop\n: a", "the name of a node must be one word: node Pim_Hop")]
    [InlineData("node Next", "this node is empty")]
    [InlineData("-> Strat", "there is no node 'Strat': did you mean 'Start'?")]
    [InlineData("else\n  : a", "this 'else' has no 'if' above it")]
    [InlineData("if $met\n: a", "nothing is indented under this line")]
    [InlineData("  : a\n  : b", "the indentation matches no line above")]
    [InlineData("Pim:", "this line has no text")]
    [InlineData(": a #line:12", "'line:12' is not a valid line id: delete it and add a new one")]
    [InlineData(": a #line:0a1b2c3d", "'line:0a1b2c3d' is already defined in a.txt(5)")]
    public void A_compile_error_names_its_line_and_suggests_a_fix(string lines, string message)
    {
        var error = Assert.Throws<ContentError>(() => Start($"node Start\n: first #line:0a1b2c3d\n{lines}"));
        Assert.Equal($"a.txt(6): {message}", error.Message);
    }

    [Fact]
    public void A_name_that_nothing_has_is_found_wherever_a_script_writes_it_out()
    {
        var project = DialogueCompiler.Compile([("a.txt", """
            node Start
            Visit Harbor 2
            Visit {GetSeason()} {1 + GetMoney()}
            : {Half(GetMoney() - 1)} {IsOpen(3 + Half(2), "Pork") or IsOpen(9, "Park")}
            * [not IsOpen(GetMoney(), "Quay")] Go.
            """)], registry);
        Assert.Equal(
            [
                "a.txt(2): there is no place 'Harbor': did you mean 'Harbour'?",
                "a.txt(4): there is no place 'Pork': did you mean 'Park'?",
                "a.txt(5): there is no place 'Quay': there are Harbour, Park",
            ],
            project.FindUnknownNames().Select(static error => error.Message));
    }

    [Fact]
    public void A_name_that_nothing_has_at_this_moment_is_logged_with_its_line_and_the_script_goes_on()
    {
        List<string> log = [];
        Log.OnLine += Collect;
        Start("""
            node Start
            Visit Har{"bour"} 1
            Visit {GetSeason()} 2
            if not IsOpen(9, "Park")
                : shut
            """, new RecordingView());
        Log.OnLine -= Collect;

        Assert.Equal("( Harbour 1 autumn 2 shut )", string.Join(' ', output));
        Assert.Equal(
            [
                "a.txt(6): there is no place 'autumn': there is only Harbour",
                "a.txt(7): there is no place 'Park': there is only Harbour",
            ],
            log);

        void Collect(LogLevel level, string line) => log.Add(line);
    }

    [Fact]
    public void All_errors_of_all_files_are_reported_together()
    {
        var error = Assert.Throws<ContentError>(() => DialogueCompiler.Compile(
            [("a.txt", ": lost\nnode A\nif 1\n  Foo\n  : fine"), ("b.txt", "node B\n-> C\n-> A")], registry));
        var locations = error.Message.Split('\n').Select(line => line.Split(':')[0]);
        Assert.Equal(["a.txt(1)", "a.txt(3)", "a.txt(4)", "b.txt(2)"], locations);
    }

    [Fact]
    public void A_line_ends_when_every_view_has_finished_it()
    {
        RecordingView first = new() { IsSlow = true }, second = new() { IsSlow = true };
        Start("node Start\nPim: One.\nPim: Two.", first, second);
        first.Finish();
        first.Finish();                                 // a second call has no effect
        AssertOutput("", () => Frame.Step(0.02f));
        runner!.Views = [first];                        // a view may leave in mid-line and finish afterwards
        second.Finish();
        AssertOutput("Pim: Two.", () => Frame.Step(0.02f));
        second.Finish();                                // the callback of the previous line
        AssertOutput("", () => Frame.Step(0.02f));
        first.Object.Destroy();                         // a destroyed view is not waited for
        Assert.False(runner.IsDialogueRunning);
    }

    [Fact]
    public void A_dialogue_waits_for_its_commands_and_not_a_frame_longer()
    {
        Start("node Start\nAddItem owned\nAddItem fern\n: thanks", new RecordingView());
        Assert.Equal("( owned? fern?", string.Join(' ', output));
        AssertOutput("fern! put away thanks )", () => Frame.Step(0.02f));
    }

    [Fact]
    public void A_dialogue_waits_until_the_lines_of_its_node_are_loaded()
    {
        var lines = new SlowLines();
        Start("node Start\nAddItem fern\n-> Next\nnode Next\n: next #line:0a1b2c3d", new RecordingView());
        runner!.LineProvider = lines;
        AssertOutput("fern! put away", () => Frame.Step(0.02f));
        Assert.Equal(["line:0a1b2c3d"], lines.Prepared);

        lines.LinesAvailable = true;
        AssertOutput("next )", () => Frame.Step(0.02f));
    }

    [Fact]
    public void Stopping_or_disabling_the_runner_cancels_the_command_and_the_rest_of_the_script()
    {
        int completed = 0;
        Start("node Start\nAddItem fern\n: thanks\nnode Other\nStopTalking\nAddMoney 5", new RecordingView());
        runner!.onDialogueComplete += () => completed++;
        AssertOutput("put away )", runner.Stop);
        AssertOutput("( )", () => runner.StartDialogue("Other"));
        AssertOutput("", () => Frame.Step(0.02f));
        Assert.Equal(2, completed);
        runner.StartNode = "Start";
        AssertOutput("( fern? put away )", () =>
        {
            runner.Enabled = false;
            runner.Enabled = true;
            Frame.Step(0.02f);
            runner.Enabled = false;                     // disabling does not raise onDialogueComplete
        });
        Assert.Equal(2, completed);
        Assert.Throws<InvalidOperationException>(() => runner.StartDialogue("Start"));
    }

    [Fact]
    public void Another_dialogue_may_begin_as_soon_as_one_is_complete()
    {
        Start("node Start\nAddItem fern\nnode Next\n: next", new RecordingView());
        runner!.onDialogueComplete += StartNext;
        AssertOutput("fern! put away ) ( next )", () => Frame.Step(0.02f));

        static void StartNext()
        {
            Assert.False(runner!.IsDialogueRunning);
            runner.onDialogueComplete -= StartNext;
            runner.StartDialogue("Next");
        }
    }

    [Fact]
    public void Exceptions_are_logged_and_only_a_bad_jump_ends_the_dialogue()
    {
        var errors = new List<string>();
        void CaptureError(LogLevel level, string line) => errors.Add(line.Split('\n')[0]);
        Log.OnLine += CaptureError;
        Start("node Start\nFail\n: {GetLost()}\n* [false] Never.\nset $pears = 1 / 0\n-> {$pears}",
            new RecordingView());
        runner!.Project = DialogueCompiler.Compile([("b.txt", "node A\n-> A")], registry);
        runner.StartDialogue("A");
        Log.OnLine -= CaptureError;
        Assert.Equal("( 0 ) ( )", string.Join(' ', output));
        Assert.Equal(
        [
            "[a.txt(5)] System.InvalidOperationException: the drawer sticks",
            "[a.txt(6)] System.InvalidOperationException: lost",
            "a.txt(7): no answer is available, or no view can show the answers",
            "[a.txt(8)] System.OverflowException: Arithmetic operation resulted in an overflow.",
            "a.txt(9): there is no node '0'",
            "b.txt(2): endless loop: the dialogue jumps between nodes without ever waiting",
        ], errors);
    }

    [Fact]
    public void Huge_scripts_run_and_deep_nesting_is_refused_without_a_stack_overflow()
    {
        string sum = string.Concat(Enumerable.Repeat(" + 1", 20_000));
        string branches = string.Concat(Enumerable.Repeat("else if $pears == 0\n  : never\n", 20_000));
        string commands = string.Concat(Enumerable.Repeat("AddMoney 1\n", 20_000));
        Start($"node Start\nset $pears = 0{sum}\nif false\n  : no\n{branches}else\n  : {{$pears}}\n{commands}",
            new RecordingView());
        Assert.Equal("20000", output[1]);
        Assert.Equal(20_003, output.Count);
        Assert.Throws<ContentError>(() => Start($"node Start\n: {{{new string('(', 100_000)}1"));
    }

    [Fact]
    public void A_project_reports_its_nodes_lines_tags_and_function_calls()
    {
        var project = DialogueCompiler.Compile([("a.txt", """
            node A
            Pim: {GetMoney()} steps. #local #line:0a1b2c #advance_2.5
            -> B
            node B
            if IsSeason("x") -> A
            """)], registry);
        Assert.Equal(["A", "B"], project.NodeNames);
        Assert.Equal(["line:0a1b2c"], project.GetLineIds("A"));
        Assert.Equal("Pim: {0} steps.", project.GetText("line:0a1b2c"));
        Assert.Equal(["local", "advance_2.5"], project.GetTags("line:0a1b2c"));
        Assert.True(project.ContainsFunc("B", "IsSea"));
        Assert.False(project.ContainsFunc("A", "IsSea"));
    }

    [Theory]
    [InlineData("Cold Tea", "Cold Tea. Sewn, not glued.")]
    [InlineData("Who Moved the Vicar?", "Who Moved the Vicar? Sewn, not glued.")]
    [InlineData("Say It!", "Say It! Sewn, not glued.")]
    public void A_title_brings_its_own_mark_to_the_end_of_a_sentence(string title, string text) =>
        Assert.Equal(text, new LocalizedLine("line:1", "Tobias: {0}. Sewn, not glued.", [title], []).Text);

    [Fact]
    public void Lines_get_their_ids_and_nothing_else_changes()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string file = Path.Combine(folder, "a.txt");
        const string Script = "\uFEFFnode A\r\n\tPim: Häh? #local // : no line\r\n"
            + "\t* [GetMoney() > 1] Hop.\r\n\t\tAddMoney 5\n\t: old #line:0a1b2c3d";
        File.WriteAllText(file, Script);
        Assert.Equal(2, LineIds.AddMissing(folder));
        string updated = Encoding.UTF8.GetString(File.ReadAllBytes(file));
        var project = DialogueCompiler.Compile([(file, File.ReadAllText(file))], registry);
        Assert.Equal(3, project.GetLineIds("A").Count(LineIds.IsValid));
        Assert.Equal(Script, Regex.Replace(updated, " +#line:(?!0a1b2c3d)[0-9a-f]{8}", ""));
        Assert.Equal(0, LineIds.AddMissing(folder));
        Assert.Single(Directory.GetFiles(folder));
        Directory.Delete(folder, recursive: true);
    }
}
