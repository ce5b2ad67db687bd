using Engine;

namespace Framework;

// The range within which a date may stand in a save.
public sealed partial class Date : IRangeChecked
{
    /// <summary>The largest year in a saved date, far enough below the overflow of its total days.</summary>
    const int MaxSavedYear = 9999;

    bool IRangeChecked.IsInRange => day is >= 0 and < DAYS_PER_SEASON
        && season is >= 0 and < SEASONS
        && year is >= 0 and <= MaxSavedYear;
}
