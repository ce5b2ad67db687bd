/*
 * Takes the bug report form through each of its outcomes, with a fake service in place of the
 * network. The first pictures come before the address and key are set, so they show a report that
 * cannot be sent. After that, the task in status decides when and how the service answers, which
 * lets Render hold a report on its way for as long as a picture needs.
 */
using System.Net;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Takes screenshots of a bug report: where none can be sent, and then refused, on its way and sent.</summary>
static class BugReportPictures
{
    /// <summary>
    /// Needs the report screen to be open, as it reads the flag from the sender inside it.
    /// </summary>
    static bool IsSending =>
        UIManager.GetScreen<BugReportScreen>().GetInChildren<SendPlayerReport>()!.isSendingPlayerReport;

    public static void Render(Album album)
    {
        var game = album.Game;
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps().Play(1).Press(Key.Escape);
        Open(game);
        album.Take("BugReport-NotSetUp", after: 0.5f);

        game.Click("BugReport_Save").Play(1);
        album.Take("BugReport-Saved", after: 0.5f);

        // These must follow the pictures of the form that is not set up, and they stay set for the
        // rest of the process.
        Environment.SetEnvironmentVariable("WRENFOLD_REPORT_URL", "https://reports.invalid");
        Environment.SetEnvironmentVariable("WRENFOLD_REPORT_KEY", new('k', 32));
        var status = new TaskCompletionSource<HttpStatusCode>();
        // The lambda captures the variable and not its present value, so a handler that is created
        // after status is replaced below waits for the new task.
        TaskReportUtility.CreateHandler = () => new FakeService(status.Task);
        game.Click("Back").Play(0.5f);
        Open(game);
        album.Take("BugReport", after: 0.5f);

        game.Click("BugReport_Send");
        album.Take("BugReport-Sending", after: 0.5f);

        // Until this line the request hangs in SendAsync, which is what keeps the sending state on
        // the screen for its picture.
        status.SetResult(HttpStatusCode.Forbidden);
        game.Until(static () => !IsSending);
        album.Take("BugReport-Failed", after: 0.5f);

        game.Press(album.Gamepad, GamepadElement.DPadUp);
        album.Take("BugReport-Gamepad", after: 0.5f);

        // A completion source takes only one result, so the second report needs a new one. Its
        // result is set before the click, so this answer comes without a wait.
        status = new();
        status.SetResult(HttpStatusCode.OK);
        game.Click("BugReport_Send").Click("BugReport_Send");       // the first one only changes the device
        game.Until(static () => !IsSending);
        album.Take("BugReport-Sent", after: 0.5f);
    }

    /// <summary>
    /// Fills in the three fields in turn. It types without clicking first, so it relies on the form
    /// having the focus in its first field, and on Tab moving to the next.
    /// </summary>
    static void Open(GameHost game)
    {
        bool isGerman = LocalizationManager.currentLanguage == "de";
        game.Click("BugReport_Open").Play(1.5f);
        SimulatedInput.Type(isGerman ? "Die Fähre fährt ohne mich" : "The ferry leaves without me");
        game.Play(0.1f).Press(Key.Tab);
        SimulatedInput.Type(isGerman
            ? "Ich stand mit drei Kisten Büchern auf der Gangway, da legte sie ab."
            : "I was on the gangway with three boxes of books, and it left.");
        game.Play(0.1f).Press(Key.Tab);
        SimulatedInput.Type("books@example.com");
    }

    /// <summary>Answers a request as soon as the status of the answer is known.</summary>
    sealed class FakeService(Task<HttpStatusCode> status) : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(
            HttpRequestMessage request, CancellationToken cancellation)
        {
            // Reads the whole body before answering, as a real service would. The answer's text is
            // the same for each status, so only the status code tells success from refusal.
            await request.Content!.CopyToAsync(Stream.Null, cancellation);
            return new(await status) { Content = new StringContent("""{ "success": true, "id": "1" }""") };
        }
    }
}
