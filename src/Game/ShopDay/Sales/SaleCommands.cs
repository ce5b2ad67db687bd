using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>The dialogue command about sales.</summary>
public static class SaleCommands
{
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
}
