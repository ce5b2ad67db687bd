using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;
using static Game.Tests.ReportService;
using static Game.Tests.SecureServer;

namespace Game.Tests;

/// <summary>Tests the bug-report screen of the real game against a real HTTPS server on this machine.</summary>
public sealed partial class BugReportTests : IClassFixture<BugReportTests.Map>, IDisposable
{
    const string Key = ReportService.Key;
    const string Success = """{"success":true,"id":"task-7"}""";

    readonly GameHost game;
    readonly SecureServer server = new();
    readonly Func<HttpMessageHandler> createGameHandler = TaskReportUtility.CreateHandler;
    readonly Func<bool> canEncrypt = ReportSettings.CanEncrypt;

    public BugReportTests(Map map)
    {
        game = map.Game;
        game.Attach();
        Configure(server.Url, Key);

        TaskReportUtility.CreateHandler = () => server.AddTrust((SocketsHttpHandler)createGameHandler());
    }

    static bool IsSending =>
        UIManager.GetScreen<BugReportScreen>().GetInChildren<SendPlayerReport>()!.isSendingPlayerReport;

    /// <summary>The keys of the texts on the card beside the report.</summary>
    static string NoteText
    {
        get
        {
            var labels = GameHost.Find<UIObject>("Note").GetAll<Label>(activeOnly: true);
            return string.Join('\n', labels.Select(static label => label.Text.Name));
        }
    }

    [GeneratedRegex(
        @"^POST /Development/taskAttachment\.php HTTP/1\.1\r\nHost: (?<host>.*)\r\nAuthorization: (?<key>.*)\r\n"
        + @"TaskID: (?<task>.*)\r\nContent-Type: multipart/form-data; boundary=""(?<boundary>.*)""\r\n"
        + @"Content-Length: \d+\r\n\r\n--\k<boundary>\r\n"
        + @"Content-Disposition: form-data; name=""attachment""; filename=""(?<name>.*)""\r\n"
        + @"Content-Type: text/plain\r\n\r\n(?<bytes>[\s\S]*)\r\n--\k<boundary>--\r\n$")]
    static partial Regex AttachmentPattern { get; }

    public void Dispose()
    {
        Configure(null, null);
        TaskReportUtility.CreateHandler = createGameHandler;
        ReportSettings.CanEncrypt = canEncrypt;
        CreateTaskRequest.TimeOut = TimeSpan.FromSeconds(45);
        UIManager.GetScreen<BugReportScreen>().Close();
        UIManager.GetScreen<EscapeMenu>().Close();
        game.Play(1);
        game.Detach();
        server.Dispose();
    }

    [Fact]
    public void A_report_creates_a_task_and_then_adds_the_run_and_the_log()
    {
        server.Answer = static () => CreateAnswer(Success, headers: "Content-Type: application/json; charset=utf8\r\n");
        Write("The ferry", "It leaves \"too early\".\nÄrgerlich.", "pim@example.com");
        GameHost.Find<PaperSlider>("Urgency").Value = 4;
        Send();

        Assert.Equal(3, server.Requests.Count);
        string host = new Uri(server.Url).Authority;
        string task = server.Requests[0];
        string body = task[(task.IndexOf("\r\n\r\n", StringComparison.Ordinal) + 4)..];
        Assert.StartsWith(
            $"POST /Development/bugReport2.php HTTP/1.1\r\nHost: {host}\r\nAuthorization: {Key}\r\nPriority: 1\r\n"
            + $"Content-Type: application/json; charset=utf-8\r\nContent-Length: {body.Length}\r\n\r\n",
            task,
            StringComparison.Ordinal);

        string json = Encoding.UTF8.GetString(Encoding.Latin1.GetBytes(body));
        Assert.StartsWith(
            """{"name":"The ferry","description":"It leaves \"too early\".\nÄrgerlich.\n\n\nCan be contacted at: """
            + """*pim@example.com*\n\n*Scenes:* UI, Map\n*OS:* """,
            json,
            StringComparison.Ordinal);
        Assert.EndsWith(""","priority":1,"tags":["Bug"]}""", json, StringComparison.Ordinal);

        AssertAttachment(server.Requests[1], host, "GameSave.txt", @"^\{");
        AssertAttachment(server.Requests[2], host, "Player.txt", "^(Log|Warning|Error): ");
        Assert.Contains("BugReport_Sent", NoteText);
        Assert.Equal("", GameHost.Find<PaperTextField>("Title").Value);
        Assert.Equal("", GameHost.Find<PaperTextField>("Description").Value);
        Assert.Equal("pim@example.com", GameHost.Find<PaperTextField>("Contact").Value);
    }

    [Theory]
    [InlineData("no answer", ReportFailure.TimeOut)]
    [InlineData("error page", ReportFailure.Refused)]
    [InlineData("redirect to http", ReportFailure.Refused)]
    [InlineData("refusal that quotes the key", ReportFailure.Refused)]
    [InlineData("success page without JSON", ReportFailure.NotUnderstood)]
    [InlineData("wrong certificate", ReportFailure.NotTrusted)]
    [InlineData("no server", ReportFailure.NoConnection)]
    [InlineData("http address", ReportFailure.NotSecure)]
    [InlineData("no address", ReportFailure.NotSetUp)]
    [InlineData("no key", ReportFailure.NotSetUp)]
    [InlineData("no OpenSSL", ReportFailure.NoEncryption)]
    public void A_report_that_cannot_be_sent_is_explained_and_kept_and_can_be_saved(
        string fault, ReportFailure expected)
    {
        Write("The ferry", "It leaves too early.", "");
        Cause(fault);
        Send();

        Assert.Contains($"BugReport_Failed_{expected}", NoteText);
        Assert.True(server.Requests.Count <= 1);        // nothing is attached to a task that does not exist
        Assert.Equal("The ferry", GameHost.Find<PaperTextField>("Title").Value);
        Assert.Equal("It leaves too early.", GameHost.Find<PaperTextField>("Description").Value);

        game.Click("BugReport_Save").Until(static () => NoteText.Contains("BugReport_Saved"));
        string file = Directory.GetFiles(ReportArchive.Folder).Single();
        using (var archive = ZipFile.OpenRead(file))
        {
            Assert.Equal(["Report.txt", "GameSave.txt", "Player.txt"], archive.Entries.Select(entry => entry.FullName));
            foreach (var entry in archive.Entries)
                Assert.DoesNotContain(Key, new StreamReader(entry.Open()).ReadToEnd());
        }
        File.Delete(file);
        Assert.DoesNotContain(Key, LogReceiver.GetLog());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_the_run_waits_for_a_report_and_saves_one_that_does_not_arrive(bool isAnswered)
    {
        Write("The ferry", "It leaves too early.", "");
        if (isAnswered) server.Answer = static () => CreateAnswer(Success);
        else Cause("no answer");
        game.Click("BugReport_Send");
        var finishing = UIManager.GetScreen<BugReportScreen>().FinishSending();
        Assert.False(finishing.IsCompleted);
        game.Until(() => finishing.IsCompleted);

        if (isAnswered) Assert.Equal(3, server.Requests.Count);
        else File.Delete(Directory.GetFiles(ReportArchive.Folder).Single());
        Assert.False(Directory.Exists(ReportArchive.Folder) && Directory.GetFiles(ReportArchive.Folder).Length > 0);
        game.Until(static () => !IsSending);
    }

    [Theory]
    [InlineData("", "", "BugReport_Missing_Title")]
    [InlineData("  ", "It leaves.", "BugReport_Missing_Title")]
    [InlineData("Ferry", " five  ", "BugReport_Missing_Description")]
    [InlineData("F", "sixsix", null)]
    public void The_form_says_what_a_report_still_lacks(string title, string description, string? expected)
    {
        Write(title, description, "");

        var labels = GameHost.Find<UIObject>("Buttons").GetAll<Label>(activeOnly: true);
        string? missing = labels.Select(static label => label.Text.Name)
            .SingleOrDefault(static name => name.StartsWith("BugReport_Missing", StringComparison.Ordinal));
        Assert.Equal(expected, missing);
        Assert.Equal(expected is null, GameHost.Find<TextButton>("BugReport_Send").Interactable);
    }

    [Theory]
    [InlineData("", "")]
    [InlineData(" And it took my hat.", "It leaves too early. And it took my hat.")]
    public void Closing_the_form_drops_only_texts_that_have_been_saved(string addition, string expected)
    {
        Configure(null, null);
        Write("The ferry", "It leaves too early.", "");
        game.Click("BugReport_Save").Until(static () => NoteText.Contains("BugReport_Saved"));
        Directory.Delete(ReportArchive.Folder, recursive: true);

        var description = GameHost.Find<PaperTextField>("Description");
        description.Value += addition;
        UIManager.GetScreen<BugReportScreen>().Close();
        game.Play(1);
        Assert.Equal(expected, description.Value);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(600, 1000)]
    public void A_gamepad_finds_the_button_that_sends_in_the_line_below_the_fields(int width, int height)
    {
        var before = Screen.Size;
        SimulatedInput.ResizeWindow(new(width, height));
        Write("The ferry", "It leaves too early.", "");
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadUp);             // takes over from the keyboard
        GameHost.Find<PaperSlider>("Urgency").Get<NavigatableElement>()!.SetSelected();
        game.Play(0.1f);
        string[] steps = [Step(GamepadElement.DPadDown), Step(GamepadElement.DPadRight), Step(GamepadElement.DPadRight)];
        SimulatedInput.ResizeWindow(before);
        Assert.Equal(["Back", "BugReport_Send", "BugReport_Send"], steps);

        string Step(GamepadElement direction)
        {
            game.Press(gamepad, direction);
            return NavigatableBase.currentElement!.Object.Name;
        }
    }

    [Fact]
    public void The_address_can_come_from_a_file_with_a_byte_order_mark()
    {
        Configure(null, null);
        string file = Path.Combine(AppContext.BaseDirectory, "bug-reports.json");
        string json = $$"""{ "url": "{{server.Url}}/", "key": "{{Key}}" }""";
        File.WriteAllText(file, json, new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        try
        {
            Assert.Equal(ReportFailure.None, ReportSettings.Problem);
            Assert.Equal((server.Url, Key), (ReportSettings.REPORT_BASE_URL, ReportSettings.API_KEY));
        }
        finally
        {
            File.Delete(file);
        }
    }

    [Theory]
    [InlineData(false, false, 0)]
    [InlineData(true, false, 3)]
    [InlineData(true, true, 0)]
    public void A_slow_start_is_reported_only_with_the_players_consent(bool hasAgreed, bool isInTime, int requests)
    {
        server.Answer = static () => CreateAnswer(Success);
        InitializationTimeoutBugreport.IsAllowed = hasAgreed;
        InitializationTimeoutBugreport.timeOutSeconds = isInTime ? 60 : 0.05f;

        Assert.Equal(hasAgreed, InitializationTimeoutBugreport.Init());
        if (isInTime) InitializationTimeoutBugreport.OnApplicationInitialized();
        if (requests > 0) game.Until(() => server.Requests.Count == requests);
        else Thread.Sleep(100);

        game.Play(0.5f);
        Assert.Equal(requests, server.Requests.Count);
        if (requests > 0) Assert.Contains("in initialization for 0.05s.", server.Requests[0]);
    }

    void AssertAttachment(string request, string host, string name, string pattern)
    {
        var match = AttachmentPattern.Match(request);
        Assert.True(match.Success, request[..Math.Min(request.Length, 1000)]);
        Assert.Equal((host, Key, "task-7", name), (match.Groups["host"].Value, match.Groups["key"].Value,
            match.Groups["task"].Value, match.Groups["name"].Value));
        Assert.Matches(pattern, match.Groups["bytes"].Value);
    }

    void Write(string title, string description, string contact)
    {
        UIManager.GetScreen<BugReportScreen>().Open();
        game.Play(1);
        GameHost.Find<PaperTextField>("Title").Value = title;
        GameHost.Find<PaperTextField>("Description").Value = description;
        GameHost.Find<PaperTextField>("Contact").Value = contact;
        game.Play(0.1f);
    }

    void Send()
    {
        game.Click("BugReport_Send").Until(() => !IsSending && !NoteText.Contains("BugReport_Enclosed")).Play(0.1f);
    }

    void Cause(string fault)
    {
        string page = fault switch
        {
            "error page" => CreateAnswer("<html>", "500 Internal Server Error"),
            "redirect to http" =>
                CreateAnswer("", "307 Temporary Redirect", $"Location: {server.Url.Replace("https", "http")}/\r\n"),
            "refusal that quotes the key" => CreateAnswer($$"""{"success":false,"error":"{{Key}} is unknown"}"""),
            _ => CreateAnswer("<html>"),
        };
        server.Answer = () => fault == "no answer" ? null : page;

        if (fault == "no answer") CreateTaskRequest.TimeOut = TimeSpan.FromSeconds(0.5);
        if (fault == "wrong certificate") TaskReportUtility.CreateHandler = createGameHandler;
        if (fault == "no server") server.Dispose();
        if (fault == "http address") Configure("http://localhost", Key);
        if (fault == "no address") Configure(null, Key);
        if (fault == "no key") Configure(server.Url, null);
        if (fault == "no OpenSSL") ReportSettings.CanEncrypt = static () => false;
    }

    public sealed class Map : IDisposable
    {
        public readonly GameHost Game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1")
            .UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();

        public Map() => Game.Detach();

        public void Dispose() => Game.Dispose();
    }
}
