using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Finds room on the screen for an element that must cover nothing else: no other UI, nothing in the world that can be
/// used, and not the shelves of the open shop. On request it may lie on the empty part of a panel. All rectangles are
/// in the space of the canvas.
/// </summary>
sealed class FreeSpaceFinder(UIObject layer)
{
    const float StepLength = 20;                // between the places that are tried, in canvas units
    const float MinAlpha = 0.05f;
    const float BackgroundSize = 0.97f;         // of the screen; whatever is as large lies behind everything

    static readonly Edges screenMargins = new(Left: 48, Top: 28, Right: 48, Bottom: 32);

    readonly List<Rectangle> taken = [];        // in the world, or reserved
    readonly List<Rectangle> visitors = [];     // they walk on
    readonly List<Rectangle> panels = [];
    readonly List<Rectangle> controls = [];
    readonly List<Rectangle> texts = [];

    /// <summary>Looks at the screen as it is now. The other methods answer for the state that was seen last.</summary>
    public void Update()
    {
        taken.Clear();
        visitors.Clear();
        panels.Clear();
        controls.Clear();
        texts.Clear();

        // By index, because an enumerator of the list would be allocated.
        var screens = layer.Parent!.Children;
        for (int i = 0; screens[i] != layer; i++)
        {
            AddVisible(screens[i]);
            AddDetails(screens[i]);
        }

        var usable = NavigatableBase.CurrentlyAvailable;
        for (int i = 0; i < usable.Count; i++)
        {
            if (usable[i] is not NavigatableElement3D { IsOnScreen: true } element || !IsInUse(element)) continue;

            bool isVisitor = element.Object.Get<VisitorGreetingSystem>() is not null;
            (isVisitor ? visitors : taken).Add(ToCanvas(element.GetViewportRect()));
        }

        bool isShopHidden = RecommendationManager.Instance is { request: not null };
        if (!isShopHidden && BookShop.Instance is { Open: true } shop && MainCamera.camera is { } camera)
            taken.Add(ToCanvas(camera.GetViewportBounds(shop.Object, Wagon.OpenFront)));
    }

    /// <summary>
    /// Returns whether a rectangle covers nothing but visitors or, on request, the empty part of a panel.
    /// </summary>
    public bool IsFree(Rectangle place, bool coversPanels)
    {
        // Controls may stick out of their panel, like the tabs of a drawer.
        if (Overlaps(place, taken) || Overlaps(place, texts) || Overlaps(place, controls)) return false;

        return coversPanels || !Overlaps(place, panels);
    }

    /// <summary>
    /// Returns whether a rectangle lies on the screen and covers no text and, on request, no control.
    /// </summary>
    public bool IsBlank(Rectangle place, bool avoidsControls)
    {
        var halfScreen = new Vector2(layer.Width, layer.Height) / 2;
        bool isOnScreen = place.X >= -halfScreen.X && place.Right <= halfScreen.X
            && place.Y >= -halfScreen.Y && place.Top <= halfScreen.Y;
        return isOnScreen && !Overlaps(place, texts) && !(avoidsControls && Overlaps(place, controls));
    }

    /// <summary>Finds the free place that is nearest to a point, and returns false if there is none.</summary>
    /// <param name="reserved">A rectangle that must stay free too.</param>
    /// <param name="coversPanels">Whether the place may be on the empty part of a panel.</param>
    /// <param name="place">The place that was found.</param>
    public bool TryFind(Vector2 size, Vector2 near, Rectangle reserved, bool coversPanels, out Rectangle place)
    {
        var halfScreen = new Vector2(layer.Width, layer.Height) / 2;
        var first = new Vector2(screenMargins.Left, screenMargins.Bottom) - halfScreen;
        var last = halfScreen - new Vector2(screenMargins.Right, screenMargins.Top) - size;

        float nearest = float.PositiveInfinity;
        place = default;
        for (float x = first.X; x <= last.X; x += StepLength)
        {
            for (float y = first.Y; y <= last.Y; y += StepLength)
            {
                var candidate = new Rectangle(new(x, y), size);
                float distance = Vector2.DistanceSquared(candidate.Centre, near);
                if (distance >= nearest || candidate.Overlaps(reserved)) continue;
                if (!IsFree(candidate, coversPanels) || Overlaps(candidate, visitors)) continue;

                nearest = distance;
                place = candidate;
            }
        }
        return float.IsFinite(nearest);
    }

    /// <summary>Converts a rectangle from the viewport to the space of the canvas.</summary>
    public Rectangle ToCanvas(Rectangle viewportBounds)
    {
        var screen = new Vector2(layer.Width, layer.Height);
        return new((viewportBounds.BottomLeft - new Vector2(0.5f)) * screen, viewportBounds.Size * screen);
    }

    static bool Overlaps(Rectangle place, List<Rectangle> others)
    {
        foreach (var other in others)
        {
            if (other.Overlaps(place)) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns whether an object of the world can be used now, and no screen hides it. A mouse uses shelves without a
    /// focus.
    /// </summary>
    static bool IsInUse(NavigatableElement element) =>
        (element.IsNavigatable || element.Object.Get<Shelf>() is not null) && !ModalStack.IsBlocked(element.Object);

    static bool IsVisible(SceneObject element) => element.Active && element is not UIObject { Alpha: < MinAlpha };

    /// <summary>Adds the outermost visible elements of a tree as obstacles.</summary>
    void AddVisible(SceneObject tree)
    {
        if (!IsVisible(tree)) return;

        if (tree is ReservedSpace space)
        {
            taken.Add(ToCanvas(space.GetViewportBounds()));
            return;
        }

        if (tree is Image { Picture: not null } or Label)
        {
            var bounds = ((UIObject)tree).GetViewportBounds();
            bool isBackground = bounds.Width > BackgroundSize && bounds.Height > BackgroundSize;
            if (!isBackground)
            {
                panels.Add(ToCanvas(bounds));
                return;
            }
        }

        for (int i = 0; i < tree.Children.Count; i++) AddVisible(tree.Children[i]);
    }

    /// <summary>
    /// Adds the visible texts and controls of a tree to their lists. A plate counts as a control: it has no empty part.
    /// </summary>
    void AddDetails(SceneObject tree)
    {
        bool isUnusedCoupon = tree is PurchaseSlot { myPurchasableObjectInstance: null };
        if (!IsVisible(tree) || isUnusedCoupon) return;

        if (tree is Label and not FillerText) texts.Add(ToCanvas(((UIObject)tree).GetViewportBounds()));
        if (tree is Control or HudPlate) controls.Add(ToCanvas(((UIObject)tree).GetViewportBounds()));

        for (int i = 0; i < tree.Children.Count; i++) AddDetails(tree.Children[i]);
    }
}
