using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// The wagon's sale point: a <see cref="SaleManager"/> with its bubbles and the hotkeys for their offers. It shows the
/// bubbles in a layer of its own, which it adds to the UI and takes away again when it is destroyed.
/// </summary>
public sealed class SalePoint : SceneObject
{
    /// <param name="uiParent">The full-screen UI element in which the bubbles are shown.</param>
    public SalePoint(UIObject uiParent) : base(nameof(SalePoint))
    {
        var config = CMSManager.Get<SalePointConfig>("salePoint_Wagon");
        var offers = new RecommendationBubbleManager();
        Add(offers);
        Add(new RecommendationBubbleControllerMouseKeyboard { manager = offers, actions = [StartRecommendation] });
        Add(new RecommendationBubbleControllerJoystick { manager = offers, actions = [StartRecommendation] });

        Conditional[] conditions =
        [
            .. Enumerable.Range(0, config.bubbleCount).Select(static _ => new Conditional()),
            .. config.conditionalBubbles.Select(static condition => condition.CopyForHolder()),
        ];
        BubbleLayer = new(conditions.Length, config.canRecommend);
        Add(new LayerOwner(BubbleLayer, uiParent));

        Manager = new()
        {
            availableBubbles = [.. BubbleLayer.Views.Zip(conditions, (view, one) => AddBubble(view, one, config))],
            alwaysShowPrompts = config.alwaysShowPrompts,
        };
        Add(Manager);
    }

    public SaleManager Manager { get; }

    /// <summary>The UI element that holds the sale point's bubbles, barks and offers.</summary>
    public SaleBubbleLayer BubbleLayer { get; }

    SaleBubble AddBubble(SaleBubbleView view, Conditional isAvailable, SalePointConfig config)
    {
        var offer = new RecommendationBubble(view.Offer)
        {
            canRecommend = config.canRecommend,
            allowedToAutoComplete = config.allowedToAutoComplete,
            autoAcceptTime = config.autoAcceptTime,
        };
        var visualization = new SaleBubbleVisualization(view, offer);
        var bubble = new SaleBubble
        {
            saleBubbleVisualization = visualization, canRequest = config.canRecommend, isAvailableCondition = isAvailable,
        };
        offer.vis = visualization;
        view.Offer.OnAccepted = bubble.RequestRecommendation;

        Add(new SceneObject(view.Name)
        {
            Active = false,
            Components = [bubble, visualization, new SaleBubbleTimeline(bubble, config)],
            Children = [new SceneObject("Offer") { Active = false, Components = [offer] }],
        });
        return bubble;
    }

    /// <summary>Keeps the layer of a sale point's bubbles in the UI for as long as the sale point exists.</summary>
    sealed class LayerOwner(SaleBubbleLayer layer, UIObject uiParent) : Component
    {
        protected override void OnCreated()
        {
            uiParent.Add(layer);
            _ = PicturePreloader.Preload(layer);
        }

        protected override void OnDestroyed() => layer.Destroy();
    }
}
