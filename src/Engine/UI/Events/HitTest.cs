using System.Numerics;

namespace Engine;

/// <summary>Finds the UI objects and world colliders under a point of the screen.</summary>
public static class HitTest
{
    static readonly List<RayHit> rayHits = [];
    static readonly List<SceneObject> scratchHits = [];

    /// <summary>
    /// Lists the objects under a screen position from front to back: first the UI, then the world. The list ends before
    /// the first object that a modal layer blocks.
    /// </summary>
    /// <param name="pixel">Position in pixels from the bottom left of the window.</param>
    /// <param name="hits">Receives the result. Cleared first.</param>
    public static void Find(Vector2 pixel, List<SceneObject> hits)
    {
        hits.Clear();
        for (int i = Canvas.All.Count - 1; i >= 0; i--)
            AddUIHits(Canvas.All[i], Canvas.All[i].ScreenToCanvas(pixel), hits);

        for (int i = Camera.Active.Count - 1; i >= 0; i--)
        {
            if (Camera.Active[i].FillsWindow) AddWorldHits(Camera.Active[i], pixel, hits);
        }

        int firstBlocked = hits.FindIndex(static hit => ModalStack.IsBlocked(hit));
        if (firstBlocked >= 0) hits.RemoveRange(firstBlocked, hits.Count - firstBlocked);
    }

    /// <summary>Returns whether the frontmost object under a screen position is a UI element on given layers.</summary>
    /// <param name="pixel">Position in pixels from the bottom left of the window.</param>
    /// <param name="layers">Bit mask with one bit for each layer.</param>
    public static bool IsPointerOverObject(Vector2 pixel, uint layers)
    {
        Find(pixel, scratchHits);
        bool isOver = scratchHits is [UIObject front, ..] && front.IsInLayer(layers);
        scratchHits.Clear();
        return isOver;
    }

    static void AddUIHits(UIObject element, Vector2 point, List<SceneObject> hits)
    {
        if (!element.BlocksPointer || element.Alpha <= 0) return;
        if (element.ClipsChildren && !element.Contains(point)) return;

        int firstHit = hits.Count;
        for (int i = element.Children.Count - 1; i >= 0; i--)
        {
            if (element.Children[i] is UIObject { Active: true } child) AddUIHits(child, point, hits);
        }

        if (element.IsHitTarget && element.IsHitAt(point)) hits.Add(element);
        if (hits.Count == firstHit || !element.IsLeaving) return;

        // An element that is fading out still shields what lies behind it, but its controls no longer react.
        hits.RemoveRange(firstHit, hits.Count - firstHit);
        hits.Add(element);
    }

    static void AddWorldHits(Camera camera, Vector2 pixel, List<SceneObject> hits)
    {
        CollisionWorld.RaycastAll(camera.ViewportToRay(pixel / Screen.Size), rayHits, layers: camera.LayerMask);
        foreach (var hit in rayHits) hits.Add(hit.Collider.Object);
    }
}
