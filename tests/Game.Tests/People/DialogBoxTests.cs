using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how the dialogue box shows lines and answers, and that all shipped ones fit into it.</summary>
public partial class DialogBoxTests : GameTest
{
    const string Scripts = """
        node Talk
        Tobias: One.
        Tobias: Two. #lastline
        * Yes. #line:00000001
            Tobias: Yes?
        * [false] Never. #line:00000002
            Tobias: Never?
        * No. #line:00000003
            Tobias: No?

        node Quiet
        Tobias: Over my head. #local
        : Done.

        node Aside
        Tobias: Before.
        : Meanwhile.
        Tobias: After.

        node Case
        Isolde: Where is it? #lastline #clue_Sign #clue_Hum
        * Here.
            Isolde: No.

        node Parting
        Ada: Is that all? #lastline
        * That is all.

        node Five
        * A
            : A!
        * B
            : B!
        * C
            : C!
        * D
            : D!
        * E
            : E!
        """;

    readonly DialogBox box;
    readonly DialogueClues clues;
    readonly DialogueRunner runner;

    public DialogBoxTests()
    {
        InputPlayer.Load("content/input/actions.json");
        Task.WhenAll(CMSManager.BuildCMSTree(), DialogueScripts.InitAsync()).Wait();
        runner = new()
        {
            Project = DialogueCompiler.Compile([("talk.txt", Scripts)], new(typeof(DialogBoxTests).Assembly)),
            Variables = new VariableStorage(),
        };
        var shop = new DialogShop();
        box = new(shop, () => shop.IsOpen);
        clues = new();
        World.Add(new Canvas
        {
            Children = [box, clues],
            Components = [runner, new DialogManager { dialogueRunner = runner }, new SetUpUiComponents()],
        });
        Play(0.1f);
    }

    DialogResponseBubble[] Answers =>
        [.. box.GetAll<DialogResponseBubble>().Where(static answer => answer is { Active: true, IsLeaving: false })];

    string Line => GetText(box.GetAll<MainDialogBubble>().Single(static bubble => bubble.Active)).ShownText;

    void Press()
    {
        box.View.ContinueLine();
        Play(0.05f);
    }

    static void Click()
    {
        SimulatedInput.Press(PointerButton.Left);
        Play(0.02f);
        SimulatedInput.Release(PointerButton.Left);
        Play(0.02f);
    }

    [Fact]
    public void A_press_first_completes_the_line_and_then_goes_on()
    {
        runner.StartDialogue("Talk");
        Press();
        Assert.Equal("One.", Line);

        Press();
        Assert.Equal("Two.", Line);
        Assert.Equal("Tobias Pym", box.View.characterNameText.ShownText);
    }

    [Fact]
    public void A_sequence_that_changes_the_camera_meanwhile_leaves_line_and_answers_to_the_player()
    {
        runner.StartDialogue("Talk");
        CutsceneCamera.SetCamera("", CameraBlendStyle.Cut, time: 0);
        Press();
        Press();
        Press();
        Assert.Equal("Two.", Line);

        CutsceneCamera.SetCamera("", CameraBlendStyle.Cut, time: 0);
        Play(1);
        Assert.Equal(2, Answers.Length);
    }

    [Fact]
    public void The_speakers_name_is_still_there_after_a_line_of_the_narrator()
    {
        runner.StartDialogue("Aside");
        for (int i = 0; i < 4; i++) Press();
        Assert.Equal("After.", Line);
        Assert.Equal("Tobias Pym", box.View.characterNameText.ShownText);
    }

    [Fact]
    public void The_clues_that_a_question_is_about_lie_there_until_it_is_answered()
    {
        runner.StartDialogue("Case");
        Press();
        Play(1);
        Assert.Equal(["clue_Sign", "clue_Hum"], GetClues());

        Answers.Single().Navigatable.HandleSubmitInput(ignoreMouse: true);
        Play(1);
        Assert.Equal("No.", Line);
        Assert.Empty(GetClues());

        IEnumerable<string> GetClues() => clues.GetAll<Panel>(activeOnly: true).Select(static card => card.Name);
    }

    [Fact]
    public void The_answer_that_ends_a_dialogue_is_heard_although_the_box_folds_up()
    {
        runner.StartDialogue("Parting");
        Press();
        Play(1);
        Answers.Single().Navigatable.HandleSubmitInput(ignoreMouse: true);
        Play(0.2f);
        Assert.False(box.View.IsActive);
        Assert.Contains("sound_Choice", AudioEffect.GetPoolLogString());
    }

    [Fact]
    public void The_line_is_hidden_while_a_letter_or_clue_lies_over_it()
    {
        runner.StartDialogue("Talk");
        var popUps = CMSManager.Get<ScriptableToggle>("toggle_PopUps");
        var frame = box.GetAll<ScreenSheet>().Single();
        foreach (bool isOpen in (bool[])[true, false])
        {
            popUps.SetState(isOpen);
            Play(0.5f);
            Assert.Equal(isOpen ? 0 : 1, frame.Alpha);
        }
        Assert.Equal("One.", Line);
    }

    [Fact]
    public void The_portrait_takes_on_a_scheduled_emotion_with_the_speakers_next_line()
    {
        runner.StartDialogue("Aside");
        DialogViewMain.SetEmotion("Happy");
        Assert.Equal("Neutral", GetEmotion());
        for (int i = 0; i < 4; i++) Press();
        Assert.Equal("Happy", GetEmotion());

        // The next dialogue begins without an emotion, and an unknown one is the default.
        for (int i = 0; i < 2; i++) Press();
        runner.StartDialogue("Aside");
        Assert.Equal("Neutral", GetEmotion());
        DialogViewMain.SetEmotion("Hapy");
        for (int i = 0; i < 4; i++) Press();
        Assert.Equal("Neutral", GetEmotion());

        string? GetEmotion() => box.GetAll<CharacterPortrait>().Last().CurrentEmotion?.name;
    }

    [Fact]
    public void Every_line_of_an_emotion_begins_with_its_sound_but_never_twice_in_a_row_with_the_same_one()
    {
        DialogViewMain.SetEmotion("Happy");
        runner.StartDialogue("Talk");
        Assert.Single(GetSounds());

        Press();
        Press();
        Assert.Equal(2, GetSounds().Distinct().Count());

        static SoundClip?[] GetSounds() =>
        [
            .. World.GetAll<Voice>()
                .Where(static voice => voice.Object.Name == "sound_MoodHappy")
                .Select(static voice => voice.Clip),
        ];
    }

    [Fact]
    public void An_emotion_never_shows_a_pose_twice_in_a_row_if_it_has_others()
    {
        var emotion = new Emotion { name = "Happy", poses = ["portrait-happy", "portrait-excited", "portrait-sad"] };
        string[] poses = [.. Enumerable.Range(0, 200).Select(_ => emotion.GetNextPose())];
        Assert.All(poses.Zip(poses.Skip(1)), static pair => Assert.NotEqual(pair.First, pair.Second));
        Assert.Equal(3, poses.Distinct().Count());

        emotion.poses = ["portrait-sad"];
        Assert.Equal("portrait-sad", emotion.GetNextPose());
        Assert.Equal("portrait-sad", emotion.GetNextPose());
    }

    [Fact]
    public void The_first_of_two_clicks_on_the_answers_decides()
    {
        runner.StartDialogue("Talk");
        Press();
        Press();
        Play(1);                                // the last line goes on by itself
        Assert.Equal(["Yes.", "No."], Answers.Select(static answer => answer.Option!.Line.Text));

        var (yes, no) = (Answers[0], Answers[1]);
        no.Navigatable.HandleSubmitInput(ignoreMouse: true);
        yes.Navigatable.HandleSubmitInput(ignoreMouse: true);
        no.Navigatable.HandleSubmitInput(ignoreMouse: true);
        Play(0.05f);
        Assert.Equal("No?", Line);

        Press();
        Press();
        Play(0.5f);
        Assert.False(runner.IsDialogueRunning || box.View.IsActive);
        Assert.Empty(Answers);
    }

    [Fact]
    public void The_answers_report_what_the_player_does_with_them_and_when_they_leave()
    {
        runner.StartDialogue("Talk");
        Press();
        Press();
        Play(1);
        List<string> events = [];
        foreach (var answer in Answers)
        {
            string text = answer.Option!.Line.Text;
            answer.select += () => events.Add($"{text} select");
            answer.deselect += () => events.Add($"{text} deselect");
            answer.click += () => events.Add($"{text} click");
            answer.disappear += () => events.Add($"{text} disappear");
            answer.finish += () => events.Add($"{text} finish");
        }

        var (yes, no) = (Answers[0], Answers[1]);
        foreach (var answer in (DialogResponseBubble[])[yes, no])
        {
            answer.Navigatable.SetSelected();
            Play(0.1f);
        }
        no.Navigatable.HandleSubmitInput(ignoreMouse: true);
        Play(1);
        Assert.Equal(["Yes. select", "Yes. deselect", "No. select", "No. click", "Yes. disappear"], events);

        Play(1);
        Assert.Equal("No. finish", events[^1]);
        Assert.False(no.Active);
    }

    [Fact]
    public void An_answer_grows_with_the_focus_while_its_blob_shrinks_and_vanishes_once_it_is_given()
    {
        runner.StartDialogue("Talk");
        Press();
        Press();
        Play(1);
        var (answer, other) = (Answers[0], Answers[1]);
        var (bubble, blob) = ((UIObject)answer.Find("Content")!, (UIObject)answer.Find("Blob")!);
        other.Navigatable.SetSelected();
        Play(0.5f);
        var (bubbleAtRest, blobAtRest) = (GetSize(bubble), GetSize(blob));

        answer.Navigatable.SetSelected();
        Play(0.5f);
        Assert.Equal(0.8f, bubbleAtRest / GetSize(bubble), 0.001f);
        Assert.Equal(1.7f, blobAtRest / GetSize(blob), 0.001f);
        Assert.Equal(GetSize(answer), GetSize(bubble), 0.001f);             // all of what is seen can be clicked

        float distance = blob.Offset.Y - bubble.Offset.Y;
        Play(0.5f);
        Assert.NotEqual(distance, blob.Offset.Y - bubble.Offset.Y, 0.5f);   // each bobs at its own pace

        answer.Navigatable.HandleSubmitInput(ignoreMouse: true);
        Play(0.5f);
        Assert.Equal((true, false), (bubble.IsActiveInWorld, blob.IsActiveInWorld));

        static float GetSize(UIObject element) => element.GetViewportBounds().Width;
    }

    [Fact]
    public void A_chosen_answer_is_outlined_picture_by_picture_and_plain_in_the_next_choice()
    {
        Picture[] outlining =
        [
            "kit/answer-pressed", "kit/answer-given-1", "kit/answer-given-2", "kit/answer-given-3",
            "kit/answer-given-4", "kit/answer-given-5",
        ];
        Choose();
        List<Picture> shown = [];
        for (int frame = 0; frame < 30; frame++)
        {
            shown.Add(GetPicture());
            Play(0.015f);
        }
        Assert.Equal(outlining, shown.Distinct());

        Press();
        Press();
        Play(0.5f);
        Choose();

        Picture GetPicture() => ((Image)Answers[0].Find("Content")!).Picture!;

        void Choose()
        {
            runner.StartDialogue("Talk");
            Press();
            Press();
            Play(1);
            Assert.Same((Picture)"kit/answer", GetPicture());
            Answers[0].Navigatable.HandleSubmitInput(ignoreMouse: true);
        }
    }

    [Fact]
    public void Answers_beyond_the_last_place_are_logged_and_the_others_can_be_chosen()
    {
        Assert.Contains("room for 4", CaptureLog(() => runner.StartDialogue("Five")));
        Play(1);
        Assert.Equal(4, Answers.Length);
        Assert.True(box.View.IsActive);

        Answers[3].Navigatable.HandleSubmitInput(ignoreMouse: true);
        Play(0.05f);
        Assert.Equal("D!", Line);
    }

    [Fact]
    public void A_dialogue_that_follows_another_at_once_answers_a_resting_mouse()
    {
        UIMotion.IsReduced = true;              // so that the box never leaves the pointer
        runner.StartDialogue("Quiet");
        Play(0.5f);
        var speech = (UIObject)box.View.mainBubbleNavigatable.Object;
        SimulatedInput.MoveMouseTo(speech.Canvas!.CanvasToScreen(speech.LocalToCanvas(speech.Rectangle.Centre)));
        Click();
        Assert.False(runner.IsDialogueRunning);

        runner.StartDialogue("Talk");
        Play(0.5f);
        Click();
        Click();
        Assert.Equal("Two.", Line);
    }

    [Fact]
    public void A_line_over_the_speakers_head_leaves_the_box_out()
    {
        runner.StartDialogue("Quiet");
        Play(0.5f);
        Assert.Equal("Done.", Line);
    }

    [Fact]
    public void A_change_of_the_language_translates_the_line_and_the_answers()
    {
        string[] answers = [.. GetShippedAnswers().Take(2)];
        var lines = new LineProvider();
        box.View.RunLine(lines.GetLocalizedLine(GetShippedLines().First(), []), static () => { });
        DialogueOption[] options =
            [.. answers.Select((id, i) => new DialogueOption(i, lines.GetLocalizedLine(id, []), IsAvailable: true))];
        foreach (var list in box.View.optionLists) list.RunOptions(options, static _ => { });
        string[] inEnglish = GetTexts();

        SetLanguage("de");
        Assert.DoesNotContain(GetTexts(), inEnglish.Contains);

        string[] GetTexts()
        {
            Play(8);
            return [Line, .. Answers.Select(static answer => GetText(answer).ShownText)];
        }
    }

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    public void Every_shipped_line_and_answer_has_room(string language)
    {
        SetLanguage(language);
        string longestTitle = CMSManager.AllAssets.OfType<BookProfile>()
            .Select(static book => book.GetTitleLocalized())
            .MaxBy(static title => title.Length)!;
        var lines = new LineProvider();
        var answer = box.GetInChildren<DialogResponseBubble>()!;
        string[] answers = [.. GetShippedAnswers()];
        var overflowing = new List<string>();

        foreach (string id in GetShippedLines().Except(answers))
        {
            box.View.RunLine(lines.GetLocalizedLine(id, [longestTitle, "100", "100"]), static () => { });
            Check(id, box.GetAll<MainDialogBubble>().Single(static bubble => bubble.Active));
        }

        foreach (string id in answers)
        {
            answer.Show(new(0, lines.GetLocalizedLine(id, []), IsAvailable: true));
            Check(id, answer);
        }

        var ribbon = box.GetInChildren<Ribbon>()!;
        foreach (var speaker in CMSManager.GetAtomsOfType<CharacterPortraitAtom>())
        {
            ribbon.Title.Text = Text.Plain(speaker.GetName());
            box.LayOut();
            if (ribbon.Offset.X + ribbon.Width > box.View.portraitBubble.Width) overflowing.Add(speaker.name);
        }

        Assert.True(overflowing.Count == 0, string.Join("\n", overflowing));

        void Check(string id, UIObject place)
        {
            place.LayOut();
            if (GetText(place).IsOverflowing) overflowing.Add($"{id} {GetText(place).ShownText}");
        }
    }

    static Label GetText(UIObject place) => (Label)place.Find("Text")!;

    static IEnumerable<string> GetShippedLines() => FindIds(LinePattern());
    static IEnumerable<string> GetShippedAnswers() => FindIds(AnswerPattern());

    /// <summary>Finds the ids of lines in all scripts except those that the newspaper prints.</summary>
    static IEnumerable<string> FindIds(Regex pattern) => ContentFiles.Read("dialogues", "*.txt")
        .Where(static script => !script.Name.StartsWith("dialogues/newspaper", StringComparison.Ordinal))
        .SelectMany(script => pattern.Matches(script.Text))
        .Select(static line => line.Groups[1].Value);

    [GeneratedRegex(@"#(line:\w+)")]
    private static partial Regex LinePattern();

    [GeneratedRegex(@"^\s*\* .*#(line:\w+)", RegexOptions.Multiline)]
    private static partial Regex AnswerPattern();
}
