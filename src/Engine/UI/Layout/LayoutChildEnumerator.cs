namespace Engine;

/// <summary>Enumerates the active UI children of an element without allocating.</summary>
/// <param name="includeIgnored">True to include children that have <see cref="UIObject.IgnoresLayout"/> set.</param>
public struct LayoutChildEnumerator(UIObject parent, bool includeIgnored)
{
    int nextIndex;

    public UIObject Current { get; private set; } = null!;

    public readonly LayoutChildEnumerator GetEnumerator() => this;

    public bool MoveNext()
    {
        while (nextIndex < parent.Children.Count)
        {
            if (parent.Children[nextIndex++] is not UIObject { Active: true } child) continue;
            if (child.IgnoresLayout && !includeIgnored) continue;

            Current = child;
            return true;
        }
        return false;
    }
}
