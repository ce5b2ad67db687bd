using Framework;

namespace Game;

/// <summary>
/// A step of a scripted sequence that moves the camera aside, shows today's sums, and waits until the player turns the
/// page.
/// </summary>
public sealed class ShowDaySums : IEmoteAction, ICompletionYielder
{
    public bool IsComplete => UIManager.GetScreen<LocationUIManager>().Sums.IsTurned;

    public void Emote(EmoteContext context)
    {
        ShopCameras.Current?.ShowSums();
        UIManager.GetScreen<LocationUIManager>().ShowSums(Date.Today);
    }
}
