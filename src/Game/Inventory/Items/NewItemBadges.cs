using Engine;
using Framework;

namespace Game;

/// <summary>A badge component that shows while one item is marked as new.</summary>
public sealed class NewableEquipableItem : INewableToggle<EquipableItem>
{
    public NewableEquipableItem(EquipableItem? item = null) => Setup(item);
}

/// <summary>A badge component that shows while any item is marked as new.</summary>
public sealed class NewableAnyNewEquipableItem : INewableToggle<EquipableItem>, IContentComponent
{
    protected override bool IsAnyNew(Newable<EquipableItem> marks) => marks.newEntries.Count > 0;
}

/// <summary>A badge component that shows while any item with an attribute is marked as new.</summary>
public sealed class NewableAnyNewEquipableItemWithAttribute : INewableToggle<EquipableItem>, IContentComponent
{
    public required BoostableAttribute attribute;

    protected override bool IsAnyNew(Newable<EquipableItem> marks) =>
        marks.newEntries.Items.Any(item => item.HasAttribute(attribute));
}
