using Framework;

namespace Game;

/// <summary>A condition that holds while the furnishing screen filters by an attribute.</summary>
public sealed class AttributeFilterMaskCondition : Condition
{
    [NotASource] public required BoostableAttribute attribute;

    protected override IEnumerable<IUpdatable> Sources => [CustomizationUIManager.MaskChanges];

    protected override bool EvaluateNonNegated(Date date) => CustomizationUIManager.attributeMask.Contains(attribute);
}

/// <summary>
/// A condition that holds while the furnishing screen filters by any, none or all of some attributes.
/// </summary>
public sealed class CurrentCustomizationScreenMaskCondition : Condition
{
    [NotASource] public BoostableAttribute[] attributes = [];
    public CollectionComparison collectionComparison = CollectionComparison.All;

    protected override IEnumerable<IUpdatable> Sources => [CustomizationUIManager.MaskChanges];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(collectionComparison, attributes, CustomizationUIManager.attributeMask.Contains);
}

/// <summary>A condition that holds while the furnishing screen filters by nothing, and so lists no item.</summary>
public sealed class IsAttributeFilterMaskEmptyCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [CustomizationUIManager.MaskChanges];

    protected override bool EvaluateNonNegated(Date date) => CustomizationUIManager.attributeMask.Count == 0;
}

/// <summary>A condition that holds while the furnishing screen is the current scene.</summary>
public sealed class CustomizationScreenCondition : BaseSceneCondition
{
    protected override string GetSceneName() => SceneLoader.CUSTOMIZATION_SCREEN_SCENE;
}

/// <summary>A condition that holds while a slot on the furnishing screen may take the focus.</summary>
public sealed class SlotNavigationMaskNavigatable(SlotNavigationMask slotNavigationMask) : Condition
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => slotNavigationMask.onValueChanged += changed,
            changed => slotNavigationMask.onValueChanged -= changed),
    ];

    protected override bool EvaluateNonNegated(Date date) => slotNavigationMask.Evaluate();
}
