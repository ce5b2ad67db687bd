using Engine;

namespace Framework;

/// <summary>
/// A badge on the upper right corner of a button that counts what is new behind it. Without anything new, there is
/// none.
/// </summary>
public sealed class NewCounter : UIObject
{
    readonly CountBadge badge = new(0) { Active = false };
    readonly Func<int> countNew;
    int shownCount;

    /// <param name="countNew">Returns the number to show. Called in every frame.</param>
    public NewCounter(Func<int> countNew)
    {
        this.countNew = countNew;
        Anchor = Anchors.TopRight;
        IgnoresLayout = true;
        Add(badge);
        Add(new Updater(this));
    }

    void Refresh()
    {
        int count = countNew();
        if (count == shownCount) return;

        shownCount = count;
        badge.Number.Text = Text.Number(count);
        badge.Active = count > 0;
    }

    /// <summary>Keeps the count up to date.</summary>
    sealed class Updater(NewCounter counter) : Component
    {
        protected override void OnLateUpdate() => counter.Refresh();
    }
}
