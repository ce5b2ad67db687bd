namespace Framework;

/// <summary>The ids of all input actions. Their bindings are in <c>content/input/actions.json</c>.</summary>
public static class InputActionIds
{
    // Category "Default"
    public const int
        ViewX = 32, ViewY = 33, DragView = 34, ToggleEscMenu = 36, Empty = 67;

    // Category "Stocking Screen"
    public const int
        SelectCrime = 1, SelectDrama = 3, SelectFactual = 4, SelectFantasy = 16, SelectClassic = 5, SelectKids = 6,
        SelectTravel = 7, NextGenre = 8, PrevGenre = 9, SelectGenre = 10, FillGenre = 11, ClearBook = 12,
        SubmitRight = 22, SubmitLeft = 23, ClearRight = 24, ClearLeft = 25, ClearFillGenre = 48, ShelfMovementAxis = 49,
        SetGenre = 52, ShelfMovementAxisVert = 59, InspectGenre = 65;

    // Category "UI Controls"
    public const int
        Confirm = 26, Back = 27, UIHorizontal = 28, UIVertical = 29, UISubmit = 30, UICancel = 31, VariableInput = 39,
        Inspect = 40, ItemBar1 = 41, ItemBar2 = 42, ItemBar3 = 43, ItemBar4 = 44, ItemBar5 = 45, ItemBar6 = 46,
        ItemBar7 = 47, ItemWheelRight = 55, ItemWheelLeft = 56, SelectItemBarLeft = 57, SelectItemBarRight = 58,
        CustomizationButton = 61, RightClick = 62, LeftClick = 63, RequestBugReport = 64, Tooltipmode = 66,
        ScrollTabsJournal = 74, ScrollTabsJournalBackwards = 75, AdvanceDialog = 79, SelectDialog1 = 80,
        SelectDialog2 = 81, SelectDialog3 = 82, SelectDialog4 = 87;

    // Category "CustomizationScreen"
    public const int
        ToggleInside = 50, ToggleColor = 51, ToggleBookshop = 71, ToggleFilter = 73;

    // Category "Recommendation"
    public const int
        ScrollLeft = 53, ScrollRight = 54, ScrollRightAlt = 76;

    // Category "Location"
    public const int
        StartRecommendation = 60, BackToBookshop = 72, Zoom = 84;

    // Category "ControllerDisplay"
    public const int
        LeftStick = 68, RightStick = 69, DPad = 70, LeftStickButton = 85, RightStickButton = 86;
}
