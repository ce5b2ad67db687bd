namespace Framework;

/// <summary>Identifies a player setting. The numbers are stored in settings files and must never change.</summary>
public enum SettingID
{
    MasterVolume = 10, MusicVolume = 11, UISFXVolume = 12, WorldSFXVolume = 13, AmbientSFXVolume = 14,

    Language = 500, HapticStrength = 505, HideEffectPercentages = 506, HapticStrengthMobile = 507,

    RunInBackground = 700, SkipTutorial = 701, AutoAdjustQuality = 702, StartupReports = 703,

    Display = 999, Resolution = 1000, ResolutionScale = 1001, FullscreenMode = 1002,
    Vsync = 1003, AO = 1004, AA = 1005, TargetFrameRate = 1006, Shadows = 1007, HDR = 1020,

    CursorSpeedLocation = 2000, CursorSpeedTooltip = 2001,
    AxisInversionHorizontalGamepad = 2002, AxisInversionVerticalGamepad = 2003,
    CameraSpeedGamepad = 2004, CameraDragSpeedMouse = 2005,
    CameraSpeedKeyboard = 2006, CameraSpeedCorner = 2007, CameraControlType = 2008,

    // One for each genre, in the order of the genres.
    CrimeColor = 5000, DramaColor = 5001, FactColor = 5002, FantasyColor = 5003,
    ClassicColor = 5004, KidsColor = 5005, TravelColor = 5006,

    EnableHoldButtons = 6000, RecommendationBubbleDuration = 6001, RecommendationAutoAccept = 6002,
    PauseGameWhenShowingTooltips = 6003, RemoveSquiggelyOutlines = 6004, UpscaleUI = 6005,

    // For developers: hidden from players.
    DebugLocalizationPreview = 10000, DownloadLocaOnChange = 10001, DownloadLocaNow = 10002,
    UIScaling = 10003, DebugHideLocationUI = 10004,
}
