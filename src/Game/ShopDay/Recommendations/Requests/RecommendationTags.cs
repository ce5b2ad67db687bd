using Framework;
using static Framework.LocaLutTags;

namespace Game;

/// <summary>Adds tastes and the results of advice to the tags by which a visitor's words are chosen.</summary>
public static class RecommendationTags
{
    extension(LocaTagRequest situation)
    {
        /// <summary>Adds the attribute of a taste's entry, and whether it is wanted. A weight of 0 is not.</summary>
        public LocaTagRequest AddTaste(BookTasteEntry entry) =>
            situation.Add(entry.attribute).Add(entry.weight > 0 ? Request_Pos : Request_Neg);

        /// <summary>Adds whether advice succeeded, and why it failed.</summary>
        public LocaTagRequest AddResult(RecommendationResult result)
        {
            situation.Add(result.sucess ? Recomm_Success : Recomm_Fail);
            return result switch
            {
                FailedWantedAttribute => situation.Add(Recomm_Fail_Wanted),
                FailedUnwantedAttribute => situation.Add(Recomm_Fail_Unwanted),
                FailedSameBook => situation.Add(Recomm_Fail_Same_Book),
                FailedAborted => situation.Add(Recomm_Fail_Aborted),
                _ => situation,
            };
        }
    }
}
