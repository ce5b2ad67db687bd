namespace Game;

/// <summary>
/// The interface through which the queue of pop-up announcements opens, fills and closes a pop-up window. A window is
/// queued once for each announcement that it has to show.
/// </summary>
public interface IPopUpDisplay
{
    void Open();

    /// <summary>Shows the pop-up window's next waiting announcement.</summary>
    void ShowElement();

    void Close();
}
