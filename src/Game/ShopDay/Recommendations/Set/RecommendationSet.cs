using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The inside of the shop in which advice is given: a room, the player's bookcases and a spot for the visitor. It is
/// part of every place's scene, on a layer that only its own camera sees, so opening it builds nothing.
/// </summary>
public sealed class RecommendationSet : SceneObject
{
    const string Recipe = "advice";
    const int BookcasesPerPage = 2;
    const float VisitorScale = 0.8f;            // so that the tallest hat stays below the speech bubble

    readonly RecommendationScreen screen = UIManager.GetScreen<RecommendationScreen>();
    readonly Mood mood = LightGradients.MixMood("noon", "clear", "indoors");
    readonly SceneObject ornaments = new("ornaments") { Active = false };
    readonly SceneObject visitorSpot;
    readonly RecommendationTarget headMarker;
    BorrowedVisitor? borrowedVisitor;
    bool isShown;

    public RecommendationSet() : base(Recipe)
    {
        Layer = Camera.PrivateLayer;
        LocalPosition = new(0, 0, -200);        // clear of the place's floors, on which the visitor's feet would step
        Add(Manager);
        Add(new Lifecycle(this));

        Camera = Add(Diorama.CreateCamera(ModelLibrary.Recipes.GetShots(Recipe).First())).Get<Camera>()!;
        Camera.LayerMask = 1u << Layer;
        Camera.Enabled = false;

        var marker = ModelLibrary.Recipes.GetMarker(Recipe, "visitor");
        visitorSpot = Add(new SceneObject("visitor")
        {
            LocalPosition = marker.Position, LocalRotation = marker.Rotation, LocalScale = new(VisitorScale),
        });
        var restingHead = visitorSpot.Add(new SceneObject("resting head") { LocalPosition = Vector3.UnitY });
        headMarker = new(Manager) { restPosition = restingHead, centerHeadPosition = true };
        Add(new SceneObject("head") { Components = [headMarker] });

        Bookcases = Add(screen.CreateBookcases());
        Bookcases.Active = false;
        Bookcases.Bookshelf.camera = Camera;
        Bookcases.Add(Pages);
        Bookcases.Add(ornaments);
        Bookcases.Add(new BookshelfInspectorControllerJoystick(Manager, Bookcases.Cursor));
    }

    public RecommendationManager Manager { get; } = new();
    public Camera Camera { get; }
    public BookcaseRow Bookcases { get; }
    public ShelvesView Pages { get; } = new();

    /// <summary>The world position of the chin of the visitor who asks.</summary>
    public Vector3 Head => headMarker.Object.Position;

    /// <summary>The shelf on which the cursor begins on the page that is shown, or null if there is no page.</summary>
    public NavigatableElement? FirstShelf => Pages.Index < 0
        ? null
        : Pages.shelves[Pages.Index].GetAll<NavigatableElement>().Find(static shelf => shelf.selectOnEnable);

    static bool IsShopEmpty => Inventory.Instance.shelfManager.totalBooksInShop == 0;

    /// <summary>Builds the room on worker threads, and rasterizes the pictures of the advice screen.</summary>
    public async Task Build()
    {
        if (!Window.IsOpen) return;

        var room = Task.Run(() => Diorama.BuildAddition(Recipe, mood));
        var things = Task.Run(() => Diorama.BuildAddition($"ornaments-{BookcasesPerPage}", mood));
        await Task.WhenAll(room, things, screen.Preload());
        Add(room.Result);
        ornaments.Add(things.Result);
    }

    /// <summary>Gives the camera an image of the size and quality of the game view, if it has none such.</summary>
    public RenderTarget? UpdateTarget()
    {
        if (!Window.IsOpen || GameViewRenderer.renderTexture is not { } view) return null;

        bool isFitting = Camera.Target is { } old
            && (old.Width, old.Height, old.Samples) == (view.Width, view.Height, view.Samples);
        if (isFitting) return Camera.Target;

        Camera.Target?.Dispose();
        return Camera.Target = new(view.Width, view.Height) { Samples = view.Samples };
    }

    static bool HasBooks(SceneObject bookcase) =>
        bookcase.GetAll<Shelf>().Any(static shelf => shelf.shelfPartReference.ShelfData?.TotalBooks > 0);

    /// <summary>Creates a skinned triangle without area, which is drawn with the same shaders as a visitor.</summary>
    static SkinnedRenderer CreatePlaceholderBody() => new()
    {
        Mesh = new(new() { Vertices = { new Vertex() }, Indices = { 0, 0, 0 } }),
        Bones = [Matrix4x4.Identity],
    };

    void SetShown(bool isOn)
    {
        if (isOn == isShown) return;

        isShown = isOn;
        if (isOn) Enter();
        else Leave();

        screen.HandleVisibility(isOn ? this : null);
    }

    // The camera that is switched off keeps its last image, so the screen's fade blends the two views.
    void Enter()
    {
        MainCamera.transform?.Get<MainCamera>()!.SetCameraEnabled(false);

        // The shelves may have been emptied since the last request.
        foreach (var page in Pages.shelves) ShelfPlacementManager.SetControllerSelection(page, mustHaveBooks: true);
        Bookcases.Active = true;
        if (!Bookcases.Placement.Object.Children.All(static child => child is ShelfElement)) Paginate();

        UpdateTarget();
        Camera.Enabled = true;
        Camera.InvalidateStaticCache();
        LightGradients.IndoorMood = mood;
    }

    void Leave()
    {
        LightGradients.IndoorMood = null;
        Camera.Enabled = false;
        Bookcases.Active = false;
        borrowedVisitor?.Return();
        borrowedVisitor = null;
        MainCamera.transform?.Get<MainCamera>()!.SetCameraEnabled(true);
    }

    // Not before the late update: in the frame in which a request begins, the visitor still acts in the place.
    void FetchVisitor()
    {
        if (!isShown || borrowedVisitor is not null) return;

        if (Manager.source.Alive is { } visitor) borrowedVisitor = BorrowedVisitor.MoveTo(visitorSpot, visitor);
        headMarker.AdjustPosition();
    }

    /// <summary>
    /// Takes the bookcases out of their row and stands them on pages, a few on each. Pages without books are skipped.
    /// </summary>
    void Paginate()
    {
        var row = Bookcases.Placement.Object;
        List<ShelfElement> pages = [];
        foreach (var bookcases in row.Children.ToArray().Chunk(BookcasesPerPage))
        {
            var page = row.Add(new ShelfElement { conditional = () => IsShopEmpty || bookcases.Any(HasBooks) });
            var centre = (bookcases[0].LocalPosition + bookcases[^1].LocalPosition) / 2;
            foreach (var bookcase in bookcases) page.Add(bookcase).LocalPosition -= centre;

            ShelfPlacementManager.SetControllerSelection(page, mustHaveBooks: true);
            page.OnPosed += () => CarryOrnaments(page);
            page.OnPosed += RedrawBookcases;
            pages.Add(page);
        }

        Pages.shelves = pages;
    }

    /// <summary>Keeps the ornaments on top of the page that is shown, if it has enough bookcases for them.</summary>
    void CarryOrnaments(ShelfElement page)
    {
        if (Pages.Index < 0 || page != Pages.shelves[Pages.Index]) return;

        ornaments.Active = page.Children.Count == BookcasesPerPage;
        ornaments.LocalPosition = page.LocalPosition;
        ornaments.LocalScale = page.LocalScale;
    }

    void RedrawBookcases()
    {
        Bookcases.Bookshelf.Batch?.MarkDirty();
        Camera.InvalidateStaticCache();
    }

    /// <summary>Draws the set once behind the loading screen, so that its meshes and shaders are ready.</summary>
    void WarmUp()
    {
        if (UpdateTarget() is null) return;

        LightGradients.IndoorMood = mood;
        Bookcases.Active = true;
        Bookcases.Bookshelf.Batch!.Rebuild();
        var visitor = visitorSpot.Add(new SceneObject("placeholder") { Components = [CreatePlaceholderBody()] });
        Camera.WarmUp();
        visitor.Destroy();
        Bookcases.Active = false;
        LightGradients.IndoorMood = null;
    }

    void LiftSelectedBook() => BookInShelfInteractionInspector.SelectedBook = Manager.SelectedBook;

    /// <summary>Connects the set to the state of the advice for as long as it is in the world.</summary>
    sealed class Lifecycle(RecommendationSet set) : Component
    {
        readonly ScriptableToggle recommendationState = RecommendationManager.GetRecommendationStateToggle();

        protected override void OnEnabled()
        {
            recommendationState.OnStateChanged += set.SetShown;
            set.Manager.onSelectedBookChanged += set.LiftSelectedBook;
        }

        protected override void OnStarted()
        {
            set.Paginate();
            set.WarmUp();
        }

        protected override void OnLateUpdate() => set.FetchVisitor();

        protected override void OnDisabled()
        {
            set.SetShown(false);
            BookInShelfInteractionInspector.SelectedBook = null;
            recommendationState.OnStateChanged -= set.SetShown;
            set.Manager.onSelectedBookChanged -= set.LiftSelectedBook;
        }

        protected override void OnDestroyed()
        {
            set.screen.Active = false;
            set.Camera.Target?.Dispose();
        }
    }
}
