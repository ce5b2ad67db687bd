using System.Numerics;

namespace Engine;

/// <summary>Finds what lies under a point of the screen.</summary>
public static class HitTest
{
    static readonly List<RayHit> inWorld = [];

    /// <param name="pixel">From the lower left of the window.</param>
    /// <param name="hits">Emptied, then filled from the front to the back.</param>
    public static void Find(Vector2 pixel, List<SceneObject> hits)
    {
        hits.Clear();
        for (int i = Canvas.All.Count - 1; i >= 0; i--) Visit(Canvas.All[i], Canvas.All[i].ScreenToCanvas(pixel), hits);
        for (int i = Camera.Active.Count - 1; i >= 0; i--)
            if (Camera.Active[i].FillsWindow) Look(Camera.Active[i], pixel, hits);
    }

    /// <summary>Behind the interface lies the world: what has a collider there can be touched.</summary>
    static void Look(Camera camera, Vector2 pixel, List<SceneObject> hits)
    {
        CollisionWorld.RaycastAll(camera.ViewportToRay(pixel / Screen.Size), inWorld, layers: camera.LayerMask);
        foreach (var hit in inWorld) hits.Add(hit.Collider.Object);
    }

    static void Visit(UIObject element, Vector2 point, List<SceneObject> hits)
    {
        if (!element.BlocksPointer || element.ClipsChildren && !element.Contains(point)) return;
        int before = hits.Count;
        for (int i = element.Children.Count - 1; i >= 0; i--)
            if (element.Children[i] is UIObject { Active: true } child) Visit(child, point, hits);
        if (element.IsHitTarget && element.IsHitAt(point)) hits.Add(element);
        if (hits.Count == before || !element.IsLeaving) return;
        hits.RemoveRange(before, hits.Count - before);
        hits.Add(element);
    }
}
