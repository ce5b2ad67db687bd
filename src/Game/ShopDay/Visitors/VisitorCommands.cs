using Engine;

namespace Game;

/// <summary>Dialogue commands about the visitors of the running day.</summary>
public static class VisitorCommands
{
    /// <summary>Removes all visitors of the running day from the scene.</summary>
    [DialogueCommand]
    public static void DespawnAllVisitors() => Location.Current?.DespawnAllVisitors();

    [DialogueCommand]
    public static void HideAllVisitors() => ShowVisitors(false);

    [DialogueCommand]
    public static void ShowAllVisitors() => ShowVisitors(true);

    static void ShowVisitors(bool show)
    {
        if (!Location.IsOnLocation) return;
        foreach (var visitor in World.GetAll<Visitor>()) visitor.HandleDisplay(show);
    }
}
