using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Finds room on the screen for an element that must cover nothing else: no other UI, nothing in the world that can be
/// used, and not the shelves of the open shop.
/// </summary>
sealed class FreeSpaceFinder(UIObject layer)
{
    const float StepLength = 20;                // between the places that are tried, in canvas units
    const float MinAlpha = 0.05f;
    const float BackgroundSize = 0.97f;         // of the screen; whatever is as large lies behind everything

    static readonly Edges screenMargins = new(Left: 72, Top: 56, Right: 72, Bottom: 46);

    readonly List<Rectangle> obstacles = [];

    /// <summary>Returns whether a rectangle in canvas space covers nothing.</summary>
    public bool IsFree(Rectangle place, Rectangle reserved)
    {
        FindObstacles();
        return !place.Overlaps(reserved) && !Covers(place);
    }

    /// <summary>
    /// Finds the free place that is nearest to a point, and returns false if there is none.
    /// </summary>
    /// <param name="reserved">A rectangle that must stay free too.</param>
    /// <param name="place">The place that was found, in canvas space.</param>
    public bool TryFind(Vector2 size, Vector2 near, Rectangle reserved, out Rectangle place)
    {
        FindObstacles();
        obstacles.Add(reserved);

        var halfScreen = new Vector2(layer.Width, layer.Height) / 2;
        float nearest = float.PositiveInfinity;
        place = default;
        for (float x = screenMargins.Left - halfScreen.X; x <= halfScreen.X - screenMargins.Right - size.X; x += StepLength)
        {
            for (float y = screenMargins.Bottom - halfScreen.Y; y <= halfScreen.Y - screenMargins.Top - size.Y; y += StepLength)
            {
                var candidate = new Rectangle(new(x, y), size);
                float distance = Vector2.DistanceSquared(candidate.Centre, near);
                if (distance >= nearest || Covers(candidate)) continue;

                nearest = distance;
                place = candidate;
            }
        }
        return float.IsFinite(nearest);
    }

    bool Covers(Rectangle place)
    {
        foreach (var obstacle in obstacles)
        {
            if (obstacle.Overlaps(place)) return true;
        }
        return false;
    }

    void FindObstacles()
    {
        obstacles.Clear();
        foreach (var screen in layer.Parent!.Children)
        {
            if (screen == layer) break;
            AddVisible(screen);
        }

        var usable = NavigatableBase.CurrentlyAvailable;
        for (int i = 0; i < usable.Count; i++)
        {
            if (usable[i] is NavigatableElement3D && usable[i].IsOnScreen) Add(usable[i].GetViewportRect());
        }

        if (BookShop.Instance is { Open: true } shop && MainCamera.camera is { } camera)
            Add(camera.GetViewportBounds(shop.Object, Wagon.OpenFront));
    }

    /// <summary>Adds the visible elements of a tree. One that has been added hides its children.</summary>
    void AddVisible(SceneObject tree)
    {
        if (!tree.Active || tree is UIObject { Alpha: < MinAlpha }) return;

        if (tree is Image { Picture: not null } or Label)
        {
            var bounds = ((UIObject)tree).GetViewportBounds();
            bool isBackground = bounds.Width > BackgroundSize && bounds.Height > BackgroundSize;
            if (!isBackground)
            {
                Add(bounds);
                return;
            }
        }

        for (int i = 0; i < tree.Children.Count; i++) AddVisible(tree.Children[i]);
    }

    void Add(Rectangle viewportBounds)
    {
        var screen = new Vector2(layer.Width, layer.Height);
        obstacles.Add(new((viewportBounds.BottomLeft - new Vector2(0.5f)) * screen, viewportBounds.Size * screen));
    }
}
