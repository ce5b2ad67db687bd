using Engine;
using Framework;

namespace Game;

/// <summary>The dialogs that lie over the settings, and the veil that sets them off from the paper behind.</summary>
sealed class SettingDialogs : UIObject
{
    const float TextWidth = 640;

    public SettingDialogs() : base("Dialogs")
    {
        Anchor = Anchors.Fill;
        Add(CreateConfirmation());
        Add(CreateQuestion());
    }

    /// <summary>Creates the dialog that undoes a change unless it is confirmed in time.</summary>
    static UIObject CreateConfirmation()
    {
        var text = new BodyText { Width = TextWidth };
        var layer = CreateLayer("Confirmation");
        var manager = new SettingConfirmationManager
        {
            timerOutput = text,
            onStarted = () => Open(layer),
            onClosed = () => layer.FadeOut(UIMotion.FoldSeconds),
        };
        layer.Add(manager);
        layer.Add(new ConfirmationDialog(Text.Key("Setting_Confirm_Title"), manager.Cancel, text, CreateAnswers(
            new TextButton(Text.Key("Setting_Confirm_Keep")) { OnSubmit = manager.Confirm },
            new TextButton(Text.Key("Setting_Confirm_Undo")) { OnSubmit = manager.Cancel })));
        return layer;
    }

    /// <summary>Creates the dialog that asks before a change.</summary>
    static UIObject CreateQuestion()
    {
        var text = new BodyText { Width = TextWidth };
        var layer = CreateLayer("Question");
        var manager = new SettingsConfirmBeforeChangeManager
        {
            text = text,
            onStarted = () => Open(layer),
            onClosed = () => layer.FadeOut(UIMotion.FoldSeconds),
        };
        layer.Add(manager);
        layer.Add(new ConfirmationDialog(Text.Key("Setting_Question_Title"), manager.Cancel, text, CreateAnswers(
            new TextButton(Text.Key("Cancel")) { OnSubmit = manager.Cancel },
            new TextButton(Text.Key("Confirm")) { OnSubmit = manager.Confirm })));
        return layer;
    }

    static UIObject CreateLayer(string name) => new(name)
    {
        Anchor = Anchors.Fill, Active = false,
        Children =
        [
            new SolidRectangle { Anchor = Anchors.Fill, Colour = UIColours.Dusk with { A = 0.6f }, IsHitTarget = true },
        ],
    };

    static void Open(UIObject layer)
    {
        UISounds.Play("sound_Popup");
        layer.FadeIn(UIMotion.UnfoldSeconds);
    }

    static Row CreateAnswers(params TextButton[] answers)
    {
        foreach (var answer in answers) answer.Navigatable.InteractionInfo = new();
        return new() { Spacing = 16, Align = Anchors.Left, Children = answers };
    }
}
