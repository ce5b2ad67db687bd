using System.Diagnostics;
using Engine;
using Framework;

namespace Game;

/// <summary>The form for a bug report on the desk, the card beside it, and the buttons below.</summary>
sealed class BugReportSheet : TwoColumnSheet
{
    const float PageTop = 84, PageHeight = 841;
    const int MaxLineLength = 100, MaxDescriptionLength = 4000;
    const float MaxMissingWidth = 400;
    const int UrgencyLevels = 4;

    /// <summary>How long leaving the run waits for a report that is being sent.</summary>
    static readonly TimeSpan maxFinishTime = TimeSpan.FromSeconds(5);

    // Neither begins again at the other end of the screen, which would lead to the way back.
    static readonly GetNextDirection toNearest = new() { wrapAround = false, maxAngleDeviation = 85 };
    static readonly GetNextInGroup alongButtons = new() { wrapAround = false };

    readonly PaperTextField title = CreateField(new(name: "Title") { MaxLength = MaxLineLength });
    readonly PaperTextField contact = CreateField(new(name: "Contact") { MaxLength = MaxLineLength });
    readonly PaperTextField description = CreateField(new(name: "Description")
    {
        MaxLength = MaxDescriptionLength, IsMultiline = true, Padding = new(24, 12), Grow = 1,
    });
    readonly PaperSlider urgency = new("Urgency") { Min = 1, Max = UrgencyLevels, WholeNumbers = true };
    readonly NameText urgencyWord = new() { FontSize = 28 };
    readonly BugReportNote note = new() { Size = new(CardWidth, PageHeight) };
    readonly Panel page;
    readonly TextButton sendButton, saveButton, backButton;
    readonly Legend legend = new();
    readonly BodyText missing = new()
    {
        FontSize = 28, Colour = UIColours.Cream, MaxSize = new(MaxMissingWidth, float.PositiveInfinity),
    };

    ReportFailure failure;          // of the last attempt, which the player may not have seen yet
    (string, string) savedTexts;    // are in a file, so that the form need not keep them

    (string, string) Texts => (title.Value, description.Value);

    /// <summary>Whether the keys and buttons write, and so do nothing else.</summary>
    static bool IsWriting => InputFieldEditingExtension.IsCurrentlyEditingAnyInputField;

    /// <param name="close">Leaves the screen.</param>
    public BugReportSheet(Action close) : base("Sheet")
    {
        title.Add(new PlayerBugReportSelectNext(description) { selectOnEnable = true });
        description.Add(new PlayerBugReportSelectNext(contact));
        contact.Add(new PlayerBugReportSelectNext(title));
        urgency.OnChanged = ShowUrgency;
        ShowUrgency(urgency.Value);

        sendButton = new(Text.Key("BugReport_Send")) { IsPrimary = true, Icon = "next", OnSubmit = Send };
        backButton = new(Text.Key("Back")) { Icon = "back", OnSubmit = close, PromptAction = InputActionIds.UICancel };
        backButton.GetInChildren<ButtonPrompt>()!.ShowWhile(static () => !IsWriting);
        saveButton = new(Text.Key("BugReport_Save")) { Icon = "save", OnSubmit = Save };
        Report = new()
        {
            bugTitle = title, bugDescription = description, playerContact = contact, slider = urgency,
            progressIndicator = note.ProgressIndicator, navigatable = title.Get<NavigatableElement>()!,
            onSuccess = ShowSuccess, onFailed = ShowFailure,
        };
        Report.OnScreenshotChanged += () => note.ShowScreenshot(Report.Screenshot);

        page = Place(CreatePage(), PageLeft, PageTop);
        Place(note, CardLeft, PageTop);
        Place(new UIObject("Buttons")
        {
            Size = new(CardLeft + CardWidth - PageLeft, 72), Components = [new NavigatableGroup { moveBehavior = null }],
            Children =
            [
                new Row { Anchor = Anchors.Left, Align = Anchors.Left, Spacing = 32, Children = [backButton, legend] },
                new Row
                {
                    Anchor = Anchors.Right, Align = Anchors.Right, Spacing = 24,
                    Children = [missing, saveButton, sendButton],
                },
            ],
        }, PageLeft, ButtonsTop);
        foreach (var field in (PaperTextField[])[title, description, contact])
            NameButtons(field.Get<NavigatableElement>()!, Text.Key("BugReport_Write"));
        NameButtons(urgency.Get<NavigatableElement>()!, Text.None);
        foreach (var control in (UIObject[])[title, description, contact, urgency])
            control.Get<NavigatableElement>()!.moveBehavior = toNearest;
        foreach (var button in (TextButton[])[backButton, saveButton, sendButton])
        {
            NameButtons(button.Navigatable, Text.Key("Submit"));
            button.Navigatable.moveBehavior =
                new GetNext4Directions { left = alongButtons, right = alongButtons, up = toNearest };
        }
        Add(Report);
        Add(new Updater(this));
    }

    /// <summary>What sends the form and the picture of the game.</summary>
    public SendPlayerReport Report { get; }

    /// <summary>
    /// Call before the run is left, which costs the form its texts. A report that is being sent gets a few seconds to
    /// arrive, and is saved as a file if it does not.
    /// </summary>
    public async Task FinishSending()
    {
        if (!Report.isSendingPlayerReport) return;

        long start = Stopwatch.GetTimestamp();
        await new Until(() => !Report.isSendingPlayerReport || Stopwatch.GetElapsedTime(start) > maxFinishTime);

        // A report that has arrived leaves an empty form.
        if (Report.isReadyToSubmitReport) await Report.SaveAsFile();
    }

    static PaperTextField CreateField(PaperTextField field)
    {
        field.Add(new InputFieldEditingExtension { allowEditingAlways = true });
        field.Add(new InputFieldGamepadExtension());
        return field;
    }

    /// <param name="grow">The entry's share of the free space on the page.</param>
    static Column CreateEntry(string label, float grow, params UIObject[] controls) => new()
    {
        Spacing = 8, Align = Anchors.StretchTop, Grow = grow,
        Children = [new NameText(Text.Key(label)) { FontSize = 28 }, .. controls],
    };

    Panel CreatePage() => new("Page")
    {
        Size = new(PageWidth, PageHeight),
        Children =
        [
            new Column
            {
                Anchor = Anchors.Fill, Padding = new(44, 36), Spacing = 22, Align = Anchors.StretchTop,
                Children =
                [
                    new Title(Text.Key("BugReport_Open"), 40),
                    CreateEntry("BugReport_Title", grow: 0, title),
                    CreateEntry("BugReport_Description", grow: 1, description),
                    new Row
                    {
                        Spacing = 44, Align = Anchors.TopLeft,
                        Children =
                        [
                            CreateEntry("BugReport_Contact", grow: 1, contact),
                            CreateEntry("BugReport_Urgency", grow: 1, urgency, urgencyWord),
                        ],
                    },
                ],
            },
        ],
    };

    /// <summary>Names what the buttons of a gamepad do to an element, for the legend.</summary>
    static void NameButtons(NavigatableElement element, Text submit) =>
        element.InteractionInfo = new() { SubmitVerb = submit, CancelVerb = Text.None };

    static void SetUsable(TextButton button, bool isUsable)
    {
        if (button.Interactable == isUsable) return;

        button.Interactable = isUsable;
        NameButtons(button.Navigatable, isUsable ? Text.Key("Submit") : Text.None);
    }

    void ShowUrgency(float level) => urgencyWord.Text = Text.Key($"BugReport_Urgency_{level}");

    void Send()
    {
        note.ShowSending();
        Report.BeginSendingPlayerReport();
    }

    async void Save()
    {
        var texts = Texts;
        string? file = await Report.SaveAsFile();
        if (file is not null) savedTexts = texts;
        note.ShowSaved(file);
    }

    void ShowSuccess()
    {
        failure = ReportFailure.None;
        note.ShowSent();
    }

    void ShowFailure(ReportFailure reason)
    {
        failure = reason;
        note.ShowFailure(reason, wasTried: true);
        if (!IsActiveInWorld)
            _ = Alert.Ask(Text.Key("BugReport_Failed"), Text.Key($"BugReport_Failed_{reason}"), Text.Key("Close"));
    }

    void Begin()
    {
        if (Report.isSendingPlayerReport) return;

        bool isUntold = failure is not ReportFailure.None;
        if (!isUntold) failure = ReportSettings.Problem;
        if (failure is ReportFailure.None) note.ShowEnclosed();
        else note.ShowFailure(failure, wasTried: isUntold);
    }

    void End()
    {
        if (Texts == savedTexts) Report.EmptyTexts();
        savedTexts = default;
        failure = ReportFailure.None;
    }

    void Refresh()
    {
        legend.Alpha = IsWriting ? 0 : 1;
        page.Interactable = !Report.isSendingPlayerReport;
        saveButton.Active = failure is not ReportFailure.None;
        sendButton.Active =
            failure is not (ReportFailure.NotSetUp or ReportFailure.NotSecure or ReportFailure.NoEncryption);

        missing.Active = !Report.isReadyToSubmitReport && !Report.isSendingPlayerReport;
        missing.Text = Text.Key(Report.HasTitle ? "BugReport_Missing_Description" : "BugReport_Missing_Title");
        SetUsable(saveButton, Report.isReadyToSubmitReport && !Report.isSendingPlayerReport);
        SetUsable(sendButton, Report.isReadyToSubmitReport && !Report.isSendingPlayerReport);
    }

    /// <summary>Keeps the buttons up to date while the bug report is shown.</summary>
    sealed class Updater(BugReportSheet sheet) : Component
    {
        protected override void OnEnabled() => sheet.Begin();
        protected override void OnUpdate() => sheet.Refresh();
        protected override void OnDisabled() => sheet.End();
    }
}
