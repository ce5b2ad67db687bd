using Engine;

namespace Framework;

/// <summary>
/// The interface through which the queue of pop-up announcements opens, fills and closes a pop-up window. A window is
/// queued once for each announcement that it has to show.
/// </summary>
public interface IPopUpDisplay
{
    string Name { get; }

    /// <summary>Adds an announcement about an asset to those that the window has to show.</summary>
    void QueueSubject(Asset subject);

    void Open();

    /// <summary>Shows the pop-up window's next waiting announcement.</summary>
    void ShowElement();

    void Close();

    /// <summary>Called when the player has confirmed the announcement that is shown.</summary>
    void OnConfirmed();

    /// <summary>Does what the player's press of the pop-up window's button does.</summary>
    void Confirm();
}
