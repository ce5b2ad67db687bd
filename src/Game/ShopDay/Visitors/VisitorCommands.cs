using System.Collections;
using Engine;
using Framework;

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

    /// <summary>
    /// Has the character of the dialogue, as a visitor, look for books as the others do, and waits until they are done.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator StartSalesTest()
    {
        if (DialogManager.Instance?.character is not { } character || Visitor.Find(character) is not { } visitor)
            yield break;

        yield return UIManager.GetScreen<DialogBox>().View.HideWithWait();
        if (!SaleManager.TryGetSaleManager(visitor, out var salePoint)) yield break;

        bool isFinished = false;
        salePoint.RequestSalesTest(visitor, () => isFinished = true);
        yield return new Until(() =>
            isFinished || !visitor.Exists() || !SaleManager.TryGetSaleManager(visitor, out _));
    }

    static void ShowVisitors(bool show)
    {
        if (!Location.IsOnLocation) return;
        foreach (var visitor in World.GetAll<Visitor>()) visitor.HandleDisplay(show);
    }
}
