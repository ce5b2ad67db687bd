namespace Game;

/// <summary>
/// The interface through which the queue of pop-up announcements opens, fills and closes a pop-up window. A window is
/// queued once for each announcement that it has to show.
/// </summary>
public interface IPopUpDisplay
{
    /// <summary>What the window announces. Of those that wait, the lowest comes first.</summary>
    PopUpSubject Subject { get; }

    void Open();

    /// <summary>Shows the pop-up window's next waiting announcement.</summary>
    void ShowElement();

    void Close();

    /// <summary>Does what the player's press of the pop-up window's button does.</summary>
    void Confirm();
}

/// <summary>What pop-up windows announce, in the order in which the player is told on a morning.</summary>
public enum PopUpSubject { Story, Stamp, Gain, Challenge }
