using Framework;

namespace Game.Tests;

/// <summary>
/// An account service for tests, which knows the player and writes down what it is told about achievements. Tests
/// override what they need otherwise.
/// </summary>
public class TestAccount : IGameService
{
    public List<string> Reports { get; } = [];

    public virtual bool IsSignedIn { get; set; } = true;
    public string PlayerId => "7";
    public string PlayerName => "Pim";
    public virtual ICloudSaves? Cloud => null;

    public virtual Task<bool> SignInSilently() => Task.FromResult(true);
    public virtual Task<bool> SignInInteractive() => Task.FromResult(true);

    public Task<bool> ReportProgress(string id, double percent) => Add($"{id} {percent}");
    public Task<bool> Unlock(string id) => Add($"{id} unlocked");
    public void ShowAchievements() => Reports.Add("overview");

    Task<bool> Add(string report)
    {
        Reports.Add(report);
        return Task.FromResult(true);
    }
}
