using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the report of a start that takes too long.</summary>
public class SlowStartTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_start_that_takes_too_long_is_reported_while_it_still_runs_if_the_player_has_agreed(bool hasAgreed)
    {
        using var server = new SecureServer
        {
            Answer = static () => SecureServer.CreateAnswer("""{"success":true,"id":"task-7"}"""),
        };
        using var service = new ReportService(server.Url);
        using var game = new GameHost();
        var createHandler = TaskReportUtility.CreateHandler;
        TaskReportUtility.CreateHandler = () => server.AddTrust((SocketsHttpHandler)createHandler());

        InitializationTimeoutBugreport.IsAllowed = hasAgreed;
        InitializationTimeoutBugreport.timeOutSeconds = 0;
        InitializationTimeoutBugreport.Init();
        Assert.True(GameInitializerManaged.initializing);

        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        if (hasAgreed) game.Until(() => IsSent("\"Player.txt\""));
        Assert.Equal(hasAgreed, IsSent("[Long Load]"));

        bool IsSent(string text) => server.Requests.Exists(request => request.Contains(text));
    }
}
