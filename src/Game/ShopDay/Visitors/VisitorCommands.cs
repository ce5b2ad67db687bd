using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>Dialogue commands about the visitors of the running day.</summary>
public static class VisitorCommands
{
    /// <summary>The character of the running dialogue, as a visitor, or null.</summary>
    static Visitor? Speaker => DialogManager.Instance?.character is { } character ? Visitor.Find(character) : null;

    /// <summary>Removes all visitors of the running day from the scene.</summary>
    [DialogueCommand]
    public static void DespawnAllVisitors() => Location.Current?.DespawnAllVisitors();

    [DialogueCommand]
    public static void HideAllVisitors() => ShowVisitors(false);

    [DialogueCommand]
    public static void ShowAllVisitors() => ShowVisitors(true);

    /// <summary>Has the character of the dialogue, as a visitor, walk away while it goes on.</summary>
    [DialogueCommand]
    public static void WalkAway() => Speaker?.TryLeaveDuringDialog(pausesOnSteps: false);

    /// <summary>
    /// Has the character of the dialogue, as a visitor, walk out to the wagon's steps, and waits until they are there.
    /// They stay until the dialogue is over.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator WalkToSteps()
    {
        if (Speaker is not { } visitor || !visitor.TryLeaveDuringDialog(pausesOnSteps: true)) yield break;

        yield return UIManager.GetScreen<DialogBox>().View.HideWithWait();
        yield return new Until(() => !visitor.Exists() || visitor.IsPausingOnSteps);
    }

    /// <summary>
    /// Has the character of the dialogue, as a visitor, look for books as the others do, and waits until they are done.
    /// </summary>
    [DialogueCommand]
    public static IEnumerator StartSalesTest()
    {
        if (Speaker is not { } visitor) yield break;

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
