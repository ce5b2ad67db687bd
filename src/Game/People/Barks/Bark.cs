using Framework;

namespace Game;

/// <summary>What of the present day a bark can be about.</summary>
public enum BarkTopic { None, Place, Weather, Season }

/// <summary>A short line that a visitor can call out while its condition holds. It may have several wordings.</summary>
public sealed class Bark
{
    public Conditional conditional = new();
    public required LocalizedString localizedString;

    /// <summary>
    /// Gives the line a text of its own for each place, weather or season, if there is one: in fog, "Barks_Failure"
    /// becomes "Barks_Failure_Fog".
    /// </summary>
    public BarkTopic topic;

    /// <summary>Whether the state of the game allows this line to be called out.</summary>
    public bool isAvailable => conditional.Evaluate();

    LocalizedString CurrentText
    {
        get
        {
            if (topic is BarkTopic.None) return localizedString;

            var request = new BarkPoolRequest().Enqueue(localizedString.key).Enqueue(NameToday(topic));
            return request.TryGetAndDispose(out string? key) ? key : localizedString;
        }
    }

    /// <summary>Returns one of the line's wordings at random, with the given placeholders filled in.</summary>
    public string Get(params ReadOnlySpan<BaseReplacementPair> pairs) => CurrentText.GetModifiedProperty(pairs);

    /// <summary>Returns all wordings of the line, in their stored order.</summary>
    public string[] GetAll() => CurrentText.GetColonSeparatedStrings();

    /// <summary>Returns whether the line's text key contains every one of the given texts, in the same case.</summary>
    public bool ContainsAllTags(params string[] tags) => tags.All(localizedString.key.Contains);

    static string NameToday(BarkTopic topic) => topic switch
    {
        BarkTopic.Place => SceneLoader.CurrentGameSceneAddress,
        BarkTopic.Weather => WeatherManager.todaysWeather.ToString(),
        BarkTopic.Season => Date.Today.SeasonAsEnum.ToString(),
        _ => "",
    };
}
