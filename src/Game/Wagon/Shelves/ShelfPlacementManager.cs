using Engine;
using Framework;

namespace Game;

/// <summary>
/// Stands the bookcases that the player has in the shop side by side, as the children of its object and centred on it.
/// The row is brought up to date each time the component is enabled.
/// </summary>
/// <param name="mood">The lighting for which the bookcases' models are built.</param>
public sealed class ShelfPlacementManager(Mood mood) : Component
{
    /// <summary>The gap between two bookcases, in metres.</summary>
    public float spacing = 0.2f;

    /// <summary>The slots whose items are placed, from left to right.</summary>
    public IReadOnlyList<SlotReference> slotReferences = [];

    /// <summary>The attribute that an item needs in order to be placed, or null to place every item.</summary>
    public BoostableAttribute? shelfAttribute;

    /// <summary>Called for every shelf of a new bookcase before it enters the scene, to add components to it.</summary>
    public Action<Shelf>? prepareShelf;

    List<ItemTemplate> spawnableTemplates = [];

    /// <summary>The width of the whole row, in metres.</summary>
    public float TotalWidth { get; private set; }

    /// <summary>
    /// Makes the highest focusable shelf of some bookcases take the focus whenever it is enabled, and no other of them.
    /// </summary>
    /// <param name="mustHaveBooks">Whether empty shelves are passed over, because they cannot take the focus.</param>
    public static void SetControllerSelection(SceneObject bookcases, bool mustHaveBooks = false)
    {
        var shelves = bookcases.GetAll<Shelf>().FindAll(
            static shelf => shelf.Object.Get<NavigatableElement>() is not null);
        var highest = shelves
            .Where(shelf => !mustHaveBooks || shelf.shelfPartReference.ShelfData?.TotalBooks > 0)
            .MaxBy(static shelf => shelf.Height);

        foreach (var shelf in shelves)
        {
            var element = shelf.Object.Get<NavigatableElement>()!;
            element.selectOnEnable = shelf == highest;
            element.Priority = shelf == highest ? -1 : 0;       // also when the gamepad takes over from the mouse later
        }
    }

    /// <summary>Brings the row up to date.</summary>
    public void PlaceBookcases()
    {
        var templates = CollectTemplates();
        if (templates.SequenceEqual(spawnableTemplates)) return;

        spawnableTemplates = templates;
        Object.ClearChildren();

        TotalWidth = templates.Sum(static template => template.Width) + spacing * Math.Max(templates.Count - 1, 0);
        float left = -TotalWidth / 2;
        foreach (var template in templates)
        {
            var bookcase = template.Instantiate(mood);
            bookcase.LocalPosition = new(left + template.Width / 2, 0, 0);
            left += template.Width + spacing;

            foreach (var shelf in bookcase.GetAll<Shelf>()) prepareShelf?.Invoke(shelf);
            if (Object.Children.Count == 0) SetControllerSelection(bookcase);
            Object.Add(bookcase);
        }
    }

    // Also when created, so that a row which is shown later is built behind the loading screen.
    protected override void OnCreated() => PlaceBookcases();
    protected override void OnEnabled() => PlaceBookcases();

    List<ItemTemplate> CollectTemplates() =>
    [
        .. slotReferences
            .Select(Slots.Instance.GetItemAt)
            .Where(item => shelfAttribute is null || item?.GetAttributes().Contains(shelfAttribute) == true)
            .Select(static item => item?.template)
            .OfType<ItemTemplate>(),
    ];
}
