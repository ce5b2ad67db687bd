using Engine;

namespace Framework;

// The localized texts and the tooltip that describe a property and its boosts to the player.
public partial class BoostableProperty
{
    /// <summary>
    /// Formats the individual bonuses listed in a property's tooltip. If null, the property's own number format is
    /// used.
    /// </summary>
    public ValueGetter? partialNumberGetter;

    public LocalizedString? propertyTitle, propertyName, propertyDescription;
    public LocalizedString propertyBehavior = "BoostableProperty_SaleBoost";
    public LocalizedString externalEffectDescription = "Effect_Boost", externalLossDescription = "Effect_Loss";
    public LocalizedString incomingEffectsDescription = "Effect_Item_Entries";
    public LocalizedString singleIncomingEffectDescription = "Effect_Item_Entry";

    /// <summary>
    /// Returns the property's localized name. The localization key defaults to the asset's name.
    /// </summary>
    public string GetName() => (propertyName ?? name).GetPropertyClean();

    /// <summary>
    /// Returns the property's localized title. The localization key defaults to the asset's name.
    /// </summary>
    public string GetTitle() => (propertyTitle ?? name).GetPropertyClean();

    /// <summary>Formats a number for display in the property's own format, such as a percentage.</summary>
    public string FormatValue(float value) => valueGetter.FormatValue(value);

    /// <summary>Returns the sum of all bonuses to the property, formatted for display.</summary>
    public string GetValueAsString() => FormatValue(boostSum);

    /// <summary>
    /// Returns a localized sentence about one bonus or penalty to the property, such as "Crime books sell 15%
    /// better". In it, "$Size" is the change without its sign.
    /// </summary>
    public string DescribeSingleEffect(float change)
    {
        var sentence = change < 0 ? externalLossDescription : externalEffectDescription;
        return sentence.GetModifiedProperty(
            new StaticReplacementPair("$Amount", FormatValue(change)),
            new StaticReplacementPair("$Size", FormatValue(MathF.Abs(change)).TrimStart('+')),
            new StaticReplacementPair("$PropertyName", (propertyName ?? name).GetProperty()),
            new StaticReplacementPair("$Behavior", propertyBehavior.GetProperty()));
    }

    public virtual TooltipData GetTooltipData() => DescribeAllEffects();

    /// <summary>
    /// Builds a tooltip with a property's total bonus, its description and a list of the individual bonuses.
    /// </summary>
    protected TooltipData DescribeAllEffects()
    {
        string text = incomingEffectsDescription.GetModifiedProperty(
            new StaticReplacementPair("$Amount", FormatValue(GetModifierPercentage())),
            new StaticReplacementPair("$Description", (propertyDescription ?? $"{name}_Description").GetProperty()),
            new StaticReplacementPair("$IncomingEffects", GetDescriptionOfMyIncomingEffects()),
            new StaticReplacementPair("$PropertyName", (propertyName ?? name).GetProperty()));
        return TooltipData.FromTexts(text.Split("$Split", StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>
    /// Returns a localized list of the non-zero bonuses to a property and what grants each, highest first.
    /// </summary>
    string GetDescriptionOfMyIncomingEffects() => string.Concat(
        from boost in boosts
        let percentage = boost.GetBoostPercentage()
        where !percentage.IsNearly(0)
        orderby percentage descending
        select singleIncomingEffectDescription.GetModifiedProperty(
            new StaticReplacementPair("$Amount", (partialNumberGetter ?? valueGetter).FormatValue(percentage)),
            new StaticReplacementPair("$Source", boost.GameplayEffectName)));
}
