namespace Game;

/// <summary>
/// A pop-up window as the pop-up queue sees it. It is queued once for each announcement that it has to show.
/// </summary>
public interface IPopUpDisplay
{
    void Open();

    /// <summary>Shows the pop-up window's next waiting announcement.</summary>
    void ShowElement();

    void Close();
}
