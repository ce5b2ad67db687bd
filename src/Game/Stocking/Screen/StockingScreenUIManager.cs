using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The UI of the stocking screen: the pile of genres on the left, notes on the right, and prompts and exits below. The
/// camera fits the bookcases in between.
/// </summary>
public sealed class StockingScreenUIManager : LocalUIManager
{
    /// <summary>The name of the reporter at one corner of the area that is left free for the bookcases.</summary>
    public const string FreeAreaBottomLeft = "StockingBottomLeft", FreeAreaTopRight = "StockingTopRight";

    const float Margin = 72, BottomMargin = 40;
    const float PileFoot = 272, PilePitch = 85;
    const float FloorLine = 132;                // where the crate and the bookcases stand

    static readonly Vector2 designSize = new(1920, 1080);

    /// <summary>The free strip above the bookcases, without and with a note of the tutorial.</summary>
    const float TopMargin = 176, TopMarginWithNote = 330;

    /// <summary>The same in the large UI, where the note becomes wider and lower.</summary>
    const float LargeUITopMargin = 124, LargeUITopMarginWithNote = 326;

    readonly ShelfMarkers markers = new();
    readonly UIObject topRight = CreateReporter(
        FreeAreaTopRight, Anchors.TopRight, new(-440, -TopMargin), besideLongRow: -388);
    readonly ShopFillNote fillNote = new();
    readonly WantedGenresNote wantedNote = new();
    readonly StockingScreenContinueButton continueButton = new()
    {
        Anchor = Anchors.BottomRight, Offset = new(-Margin, BottomMargin), Width = PinnedNote.NoteWidth,
    };

    // Without a hotkey, whose button takes a book back here. The focus goes up to it instead.
    readonly NewspaperButton newspaperButton = new();

    /// <param name="cornerButtons">The last buttons in the upper right corner, which lead to other screens.</param>
    public StockingScreenUIManager(params UIObject[] cornerButtons) : base("Stocking")
    {
        var backButton = new StockingScreenBackToMapButton
        {
            Anchor = Anchors.BottomLeft, Offset = new(Margin, BottomMargin), Width = 396,
        };
        backButton.Navigatable.moveBehavior = new ExitButtonNavigation(MoveDirection.Right, continueButton);
        continueButton.Navigatable.moveBehavior = new ExitButtonNavigation(MoveDirection.Left, backButton);

        Add(markers);
        Add(new NoteRoom(topRight));

        Add(new UIObject("frame")
        {
            Size = designSize,
            Components = [new FrameFitter()],
            Children =
            [
                CreateTitle(),
                CrateFootprint,
                BuntingLine,
                new UIObject("pile")
                {
                    Anchor = Anchors.Fill, Children = [.. CreateGenrePile()],
                    Components = [LongRow.Adjust(new SetAnchoredPositionY(-47))],       // on the smaller crate
                },
                new Column
                {
                    Anchor = Anchors.TopRight, Offset = new(-Margin, -164), Spacing = 28,
                    Children = [fillNote, wantedNote],
                },
                new StockingPrompts(markers) { Anchor = Anchors.Bottom, Offset = new(16, BottomMargin), Height = 72 },
                backButton,
                continueButton,
                CreateReporter(FreeAreaBottomLeft, Anchors.BottomLeft, new(508, FloorLine), besideLongRow: 360),
                topRight,
            ],
        });
        Add(new ScreenCorner
        {
            Below = new SelectShelfCursor(),
            Children = [newspaperButton, new FurnishingButton(), .. cornerButtons],
        });
    }

    /// <summary>An invisible element whose lower edge is that of the crate under the genre buttons.</summary>
    public UIObject CrateFootprint { get; } = new("crate")
    {
        Anchor = Anchors.BottomLeft, Offset = new(40, FloorLine), Size = new(466, 1),
        Components = [LongRow.Adjust(new SetRectWidth(310))],
    };

    /// <summary>An invisible element at whose ends the bunting on the wall is tied.</summary>
    public UIObject BuntingLine { get; } = new("bunting") { Anchor = Anchors.StretchTop, Size = new(0, 8) };

    /// <summary>Creates the bookcases for a stocking scene, connected to this screen's markers and exit.</summary>
    public BookcaseRow CreateBookcases()
    {
        var row = new BookcaseRow(markers.CursorPicture, isStocking: true)
        {
            ElementAbove = newspaperButton.Navigatable,
            ElementBelow = continueButton.Navigatable,
            OutlinesShelf = true,
        };
        row.Cursor.getPointedBook = () => IsMouseOverWorld(row) ? row.GetBookAt(Pointer.Position) : null;
        markers.Bookcases = row;
        return row;
    }

    protected override void OnShown()
    {
        CMSManager.TryGetFirstByPath<LocationTemplate>(GameState.Instance.selectedLocation, out var location);
        continueButton.DisplayLocationName(location);
        markers.Bookcases.Alive?.Placement.PlaceBookcases();        // the newspaper may have sold another one
        fillNote.Active = Inventory.Instance.shelfManager.totalCapacity > 0;
        wantedNote.Show(location);

        Shelf.OnSetGenre += OnBookMoved;
        StockingScreen.OnGenreChangedGeneric += ShowStockWarning;
        ShowStockWarning();
    }

    protected override void OnHidden()
    {
        Shelf.OnSetGenre -= OnBookMoved;
        StockingScreen.OnGenreChangedGeneric -= ShowStockWarning;
    }

    void OnBookMoved(Genre _) => ShowStockWarning();

    void ShowStockWarning() =>
        wantedNote.ShowOutOfStock(StockingScreen.IsSelectedGenreEmpty ? StockingScreen.SelectedGenre : Genre.None);

    static bool IsMouseOverWorld(SceneObject world) =>
        ControllerManager.IsUsingPointer
        && !ControllerManager.IsTouch
        && PointerEvents.Hovered is not UIObject
        && !ModalStack.IsBlocked(world);

    static CardTitle CreateTitle() => new(Text.Key("Stocking_Title"), size: 34)
    {
        Anchor = Anchors.BottomLeft, Offset = new(Margin, PileFoot + GenreUtility.GENRE_COUNT * PilePitch + 36),
        Colour = UIColours.Cream, CardStyle = new(EdgeColour: UIColours.GoodNews, SideColour: UIColours.Dusk),
        Components = [ObjectAdjuster.ForMobileUI(new SetEnabled(false))],
    };

    /// <summary>Returns the genre buttons from the lowest up, and the prompts for stepping through them.</summary>
    static IEnumerable<UIObject> CreateGenrePile()
    {
        foreach (var (level, genre) in GenreUtility.All.Reverse().Index())
            yield return new StockingScreenButton(genre) { Anchor = Anchors.BottomLeft, Offset = GetPlace(level) };

        yield return CreatePrompt(InputActionIds.NextGenre, level: 0);
        yield return CreatePrompt(InputActionIds.PrevGenre, level: GenreUtility.GENRE_COUNT - 1);

        static Vector2 GetPlace(int level) => new(Margin, PileFoot + level * PilePitch);

        static ButtonPrompt CreatePrompt(int action, int level) => new(action)
        {
            Anchor = Anchors.BottomLeft, Pivot = new(0.5f, 0.5f), Offset = GetPlace(level) + new Vector2(-8, 42),
        };
    }

    /// <param name="besideLongRow">The horizontal offset that gives a long row more room in the large UI.</param>
    static UIObject CreateReporter(string name, Anchors anchor, Vector2 offset, float besideLongRow) => new(name)
    {
        Anchor = anchor, Offset = offset, Size = Vector2.Zero,
        Components = [new ScreenPositionReporter(), LongRow.Adjust(new SetAnchoredPositionX(besideLongRow))],
    };

    /// <summary>
    /// Sizes the frame that holds the screen's parts. On a large canvas it keeps its designed size, so that the parts
    /// stay together around the bookcases; on a small one it shrinks. In the large UI it reaches past both sides of the
    /// screen, so that narrower margins leave as much room for the bookcases as there is in the normal UI.
    /// </summary>
    sealed class FrameFitter : Component
    {
        const float LargeUIOverhang = 28;

        protected override void OnEnabled() => OnUpdate();

        protected override void OnUpdate()
        {
            var frame = (UIObject)Object;
            float overhang = SettingID.UpscaleUI.GetValue(false) ? LargeUIOverhang : 0;
            var size = Vector2.Min(Screen.Size / frame.Canvas!.Scale + new Vector2(2 * overhang, 0), designSize);
            if (frame.Size != size) frame.Size = size;
        }
    }

    /// <summary>
    /// Leaves room above the bookcases if the tutorial has something to say. It is decided when the screen is shown, so
    /// that the shelves never move while the player fills them.
    /// </summary>
    sealed class NoteRoom(UIObject topRight) : Component
    {
        bool isDecided;

        protected override void OnEnabled() => isDecided = false;

        protected override void OnUpdate()
        {
            if (isDecided) return;

            isDecided = true;
            var (usual, withNote) = SettingID.UpscaleUI.GetValue(false)
                ? (LargeUITopMargin, LargeUITopMarginWithNote)
                : (TopMargin, TopMarginWithNote);
            float margin = GameState.IsTutorialShowing ? withNote : usual;
            topRight.Offset = topRight.Offset with { Y = -margin };
        }
    }

    /// <summary>Moves the focus from an exit button to the other one beside it, or up to the shelf cursor.</summary>
    sealed class ExitButtonNavigation(MoveDirection side, TextButton otherButton) : NavigationBehavior
    {
        readonly SelectShelfCursor toShelves = new();

        public override NavigatableBase? GetNextNavigatable(NavigationEventData data)
        {
            var direction = NavigatableBase.CalculateMoveDirection(data.direction);
            if (direction == side) return otherButton.Navigatable;
            return direction is MoveDirection.Up ? toShelves.GetNextNavigatable(data) : null;
        }
    }

    /// <summary>Picks the shelf that the shelf cursor is on.</summary>
    sealed class SelectShelfCursor : NavigationBehavior
    {
        public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
            BookInShelf.CurrentBookInShelf?.shelf.Object.Get<NavigatableElement>()
            ?? new LowestPriorityElement().GetNextNavigatable(data);
    }
}
