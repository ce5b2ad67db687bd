namespace Engine;

/// <summary>Walks the switched-on interface children of an element, without allocating.</summary>
public struct LayoutChildEnumerator(UIObject parent, bool withIgnored)
{
    int next;

    public UIObject Current { get; private set; } = null!;

    public readonly LayoutChildEnumerator GetEnumerator() => this;

    public bool MoveNext()
    {
        while (next < parent.Children.Count)
        {
            if (parent.Children[next++] is not UIObject { Active: true } child || !withIgnored && child.IgnoresLayout) continue;
            Current = child;
            return true;
        }
        return false;
    }
}
