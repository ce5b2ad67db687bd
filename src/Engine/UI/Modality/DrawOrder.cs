namespace Engine;

/// <summary>Compares objects by the order in which the UI draws them. World objects lie behind every canvas.</summary>
static class DrawOrder
{
    const int NoCanvas = -1;

    /// <summary>
    /// Returns whether the first object is drawn in front of the second: it is on a later canvas, is a descendant of
    /// the second, or is in a later branch of the same tree.
    /// </summary>
    public static bool IsInFront(SceneObject first, SceneObject second)
    {
        int firstCanvas = GetCanvasIndex(first);
        int secondCanvas = GetCanvasIndex(second);
        if (firstCanvas != secondCanvas || firstCanvas == NoCanvas) return firstCanvas > secondCanvas;

        int depthDifference = GetDepth(first) - GetDepth(second);
        for (int i = 0; i < depthDifference; i++) first = first.Parent!;
        for (int i = 0; i > depthDifference; i--) second = second.Parent!;
        if (first == second) return depthDifference > 0;

        while (first.Parent != second.Parent)
        {
            first = first.Parent!;
            second = second.Parent!;
        }

        return first.SiblingIndex > second.SiblingIndex;
    }

    static int GetCanvasIndex(SceneObject target)
    {
        var canvas = target.GetInParents<Canvas>();
        for (int i = 0; i < Canvas.All.Count; i++)
        {
            if (Canvas.All[i] == canvas) return i;
        }
        return NoCanvas;
    }

    static int GetDepth(SceneObject target) => target.Parent is null ? 0 : GetDepth(target.Parent) + 1;
}
