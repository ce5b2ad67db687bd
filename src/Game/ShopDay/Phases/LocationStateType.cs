namespace Game;

/// <summary>The phases of a shop day, in the order in which they are played.</summary>
public enum LocationStateType
{
    BeforeIntroPhase = 0,
    IntroPhase = 2,
    BeforeOpeningPhase = 5,
    OpeningPhase = 7,
    BeforeVisitorPhase = 10,
    VisitorPhase = 12,
    BeforeClosingPhase = 15,
    ClosingPhase = 17,
    BeforeOutroPhase = 20,
    OutroPhase = 22,
}
