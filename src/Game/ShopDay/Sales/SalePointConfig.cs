using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset with the number of sale bubbles, their pace in seconds of the <see cref="DayClock"/>, and the conditions
/// they use.
/// </summary>
public sealed class SalePointConfig : Asset, IValidatable
{
    /// <summary>
    /// The number of bubbles that are always handed out. As there is at least one, nobody waits for ever.
    /// </summary>
    [Range(1, BubbleLayout.MaxBubbles)] public int bubbleCount = 4;

    /// <summary>The conditions of further bubbles, each of which is handed out while its own condition holds.</summary>
    public Conditional[] conditionalBubbles = [];

    /// <summary>Seconds from the opening of a sale bubble to the start of the search.</summary>
    public float openSeconds = 0.8f;

    /// <summary>Seconds before each ping of a sale test.</summary>
    public float pingSeconds = 0.8f;

    /// <summary>Seconds for which a sale bubble shows the result of a test.</summary>
    public float resultSeconds = 1;

    /// <summary>Seconds from the last result to the closing of a sale bubble.</summary>
    public float wrapUpSeconds = 2.5f;

    /// <summary>Seconds after which automatic acceptance decides an offer.</summary>
    public float autoAcceptTime = 3;

    /// <summary>Whether visitors call out every bark, however busy the shop is.</summary>
    public bool alwaysShowPrompts;

    /// <summary>The condition under which offers can be accepted and their time runs.</summary>
    public required ScriptableConditionContainer canRecommend;

    /// <summary>The condition under which automatic acceptance takes an offer up instead of dropping it.</summary>
    public Conditional allowedToAutoComplete = new();

    void IValidatable.Validate()
    {
        if (bubbleCount + conditionalBubbles.Length > BubbleLayout.MaxBubbles)
        {
            throw new ContentError(
                $"there is only room for {BubbleLayout.MaxBubbles} bubbles in all", $".{nameof(conditionalBubbles)}");
        }
    }
}
