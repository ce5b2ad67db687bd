/*
 * Builds the texts that present a boostable property to the player by filling placeholders in
 * localized templates. Numbers go through the property's value getter, so its translator decides
 * on signs, units or words. A tooltip combines the total of the attached boosts with one entry for
 * each boost that isn't nearly zero, read from the boosts at the time of the call.
 */
using Engine;

namespace Game;

/// <summary>How a property and what boosts it are told to the player.</summary>
public partial class BoostableProperty
{
    public ValueGetter? partialNumberGetter;                // writes the single boosts; without it valueGetter does
    /// <summary>
    /// Null falls back to the asset's name, and for the description to a key made from it, such as
    /// "Crime_Description" for "Crime".
    /// </summary>
    public LocalizedString? propertyTitle, propertyName, propertyDescription;
    public LocalizedString propertyBehavior = "BoostableProperty_SaleBoost";
    public LocalizedString externalEffectDescription = "Effect_Boost";
    public LocalizedString incomingEffectsDescription = "Effect_Item_Entries";
    public LocalizedString singleIncomingEffectDescription = "Effect_Item_Entry";

    /// <summary>Unless content says otherwise, the key of the name is the name of the asset.</summary>
    public string GetName() => (propertyName ?? name).GetPropertyClean();
    public string GetTitle() => (propertyTitle ?? name).GetPropertyClean();

    /// <summary>
    /// Accepts boost sums and single changes as well as values; the getter formats them alike.
    /// </summary>
    public string FormatValue(float value) => valueGetter.FormatValue(value);
    public string GetValueAsString() => FormatValue(currentValue);

    /// <summary>What one effect does to this property: "Crime sells +15 %".</summary>
    public string DescribeSingleEffect(float change) => externalEffectDescription.GetModifiedProperty(
        new StaticReplacementPair("$Amount", FormatValue(change)),
        new StaticReplacementPair("$PropertyName", (propertyName ?? name).GetProperty()),
        new StaticReplacementPair("$Behavior", propertyBehavior.GetProperty()));

    /// <summary>
    /// BoostableAttribute overrides this to show another property's tooltip, with
    /// DescribeAllEffects as its fallback.
    /// </summary>
    public virtual TooltipData GetTooltipData() => DescribeAllEffects();

    protected TooltipData DescribeAllEffects()
    {
        // The amount is the boosts' total, not the resulting value: boosts of 15 and -5 give 10,
        // although a PercentileValue with base 100 yields 110.
        string text = incomingEffectsDescription.GetModifiedProperty(
            new StaticReplacementPair("$Amount", FormatValue(GetModifierPercentage())),
            new StaticReplacementPair("$Description", (propertyDescription ?? $"{name}_Description").GetProperty()),
            new StaticReplacementPair("$IncomingEffects", GetDescriptionOfMyIncomingEffects()),
            new StaticReplacementPair("$PropertyName", (propertyName ?? name).GetProperty()));
        // Splitting follows the replacement, so a "$Split" brought in by an inserted text also
        // starts a new section; empty sections are dropped.
        return TooltipData.FromTexts(text.Split("$Split", StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>The strongest first.</summary>
    string GetDescriptionOfMyIncomingEffects() => string.Concat(
        from boost in boosts
        let percentage = boost.GetBoostPercentage()
        where !percentage.IsNearly(0)
        orderby percentage descending
        select singleIncomingEffectDescription.GetModifiedProperty(
            new StaticReplacementPair("$Amount", (partialNumberGetter ?? valueGetter).FormatValue(percentage)),
            new StaticReplacementPair("$Source", boost.GameplayEffectName)));
}
