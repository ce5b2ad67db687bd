using Engine;
using Framework;

namespace Game;

/// <summary>
/// The account service of platforms without one: a local player who is always signed in. Their cloud is a folder that
/// they have chosen, by the option "--cloud" or by a preference.
/// </summary>
/// <param name="cloudFolder">The folder named by the option, or null to go by the preference.</param>
sealed class LocalPlayer(string? cloudFolder = null) : IGameService
{
    const string CloudPreference = "cloud_folder";

    public bool IsSignedIn => true;
    public string PlayerId => Device.Id;
    public string PlayerName => "";

    public ICloudSaves? Cloud
    {
        get
        {
            string folder = cloudFolder ?? Preferences.Get(CloudPreference, "");
            return folder == "" ? null : new CloudFolder(Path.GetFullPath(folder));
        }
    }

    public Task<bool> SignInSilently() => Task.FromResult(true);
    public Task<bool> SignInInteractive() => Task.FromResult(true);

    public async Task<bool> ReportProgress(string id, double percent)
    {
        await AchievementRecords.Report(id, percent);
        return true;
    }

    public Task<bool> Unlock(string id) => ReportProgress(id, 100);

    public void ShowAchievements() => UIManager.GetScreen<AchievementsScreen>().Open();
}
