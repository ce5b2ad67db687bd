using Framework;

namespace Game;

/// <summary>
/// Makes room for a long row of bookcases: in the large UI, the parts at both sides of the stocking screen would leave
/// it smaller than in the normal UI. From the third bookcase on they say less, and are narrower.
/// </summary>
static class LongRow
{
    const int PlacesInTwoBookcases = 48;

    /// <summary>The widths of a genre button and of a note beside a long row.</summary>
    public const float ButtonWidth = 240, NoteWidth = 296;

    /// <summary>Creates an adjuster that makes changes while there is a long row in the large UI.</summary>
    public static ObjectAdjuster Adjust(params IAdjustAction[] adjustments)
    {
        var adjuster = ObjectAdjuster.ForMobileUI(adjustments);
        adjuster.condition = new AndCondition
        {
            _conditions = [adjuster.condition.condition, new TotalShelfCapacity { value = PlacesInTwoBookcases }],
        };
        return adjuster;
    }
}
