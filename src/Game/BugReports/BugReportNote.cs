using Engine;
using Framework;
using SkiaSharp;

namespace Game;

/// <summary>The card beside the bug report, which says what goes with it, and later what has become of it.</summary>
sealed class BugReportNote : ExplanationCard
{
    const float PictureWidth = 485;

    readonly BodyText advice = CreateText();
    readonly Image screenshot = new() { IsHitTarget = false, Active = false };

    bool hasScreenshot;

    public BugReportNote() : base("Note")
    {
        Rows.Add(advice);
        screenshot.Anchor = Anchors.Bottom;
        screenshot.Offset = new(0, 40);
        Add(screenshot);
        Add(ProgressIndicator);
    }

    /// <summary>The wren, which appears while it takes the report away.</summary>
    public Image ProgressIndicator { get; } = new("wren")
    {
        Anchor = Anchors.Bottom, Offset = new(0, 44), Size = new(260, 200), IsHitTarget = false, Active = false,
    };

    /// <summary>Says what will be sent with the report.</summary>
    public void ShowEnclosed() => Show("BugReport_Enclosed", Text.Key("BugReport_Enclosed_Text"));

    public void ShowSending()
    {
        Show("BugReport_Sending", Text.Key("BugReport_Sending_Text"));
        ShowWren();
    }

    public void ShowSent()
    {
        Show("BugReport_Sent", Text.Key("BugReport_Sent_Text"));
        ShowWren();
    }

    /// <summary>Says why the report has not been sent, or, if that was not tried yet, why it cannot be.</summary>
    public void ShowFailure(ReportFailure reason, bool wasTried)
    {
        Show(wasTried ? "BugReport_Failed" : "BugReport_Impossible", Text.Key($"BugReport_Failed_{reason}"));
        advice.Text = Text.Key(wasTried ? "BugReport_Failed_Advice" : "BugReport_Impossible_Advice");
    }

    /// <summary>Says in which file the report has been saved, or, without one, that this has failed.</summary>
    public void ShowSaved(string? file)
    {
        string key = file is null ? "BugReport_Not_Saved" : "BugReport_Saved";
        Show(key, Text.Key($"{key}_Text").With("$File", Text.Verbatim(file ?? ReportArchive.Folder)));
    }

    /// <summary>Shows the picture of the game that goes with the report, or none if there are no bytes.</summary>
    public void ShowScreenshot(byte[] jpeg)
    {
        hasScreenshot = jpeg.Length > 0;
        screenshot.Active = hasScreenshot && !ProgressIndicator.Active;
        if (!hasScreenshot) return;

        screenshot.Size = new(PictureWidth, PictureWidth * Screen.Size.Y / Screen.Size.X);
        screenshot.Picture = new RenderedPicture(
            "bug report", screenshot.Size, _ => Task.Run(() => SKBitmap.Decode(jpeg)));
    }

    void Show(string title, Text line)
    {
        Heading.Text = Text.Key(title);
        Description.Text = line;
        advice.Text = Text.None;
        screenshot.Active = hasScreenshot;
        ProgressIndicator.Active = false;
    }

    void ShowWren()
    {
        screenshot.Active = false;
        ProgressIndicator.Active = true;
    }
}
