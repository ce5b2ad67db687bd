namespace Game;

/// <summary>How a visitor takes advice. The names are also tags for choosing the reply.</summary>
public enum RecommendationResultEmotion { Excited = 0, Surprised = 2, Sad = 3, Angry = 4 }

/// <summary>Converts the fit of a recommended book to the visitor's emotion.</summary>
public static class RecommendationResultEmotionHelpers
{
    /// <summary>Returns how a visitor takes a book whose fit is from -1 to 1.</summary>
    public static RecommendationResultEmotion GetEmotionFromNormalizedSuccess(float value) => value switch
    {
        >= RecommendationRequestUtility.RECOMMENDATION_EXCITED_THRESHOLD => RecommendationResultEmotion.Excited,
        >= RecommendationRequestUtility.RECOMMENDATION_SUCCESS_THRESHOLD => RecommendationResultEmotion.Surprised,
        >= -0.5f => RecommendationResultEmotion.Sad,
        _ => RecommendationResultEmotion.Angry,
    };
}
