using System.Collections;
using Engine;
using Framework;

namespace Game;

// The course of a visit: in, to the shelves, talking or browsing, turning round, back to the door, and away.
public sealed partial class Visitor
{
    WalkPath? browsePath;                       // the visitor's own copy of the shop's path to a shelf
    WalkPath? outPath;
    bool isAdmitted;                            // whether the visitor has left the queue

    void StartWalkTowardsBs()
    {
        var paths = Location.Current!.PathHandler!;
        pathFollower.JumpToJustUnseen();
        rightOfWay.JoinQueue(paths.GetDistanceToMerge(pathFollower.Path!, RightOfWayModule.OutdoorClearance));
        pathFollower.FollowPath();

        Template.Char?.SetOccuredNonPersistent(Character.OC_While_Walking_As_Visitor);
        Template.Char?.SetOccured(Character.OC_Spawned_As_Visitor);
    }

    void UpdateWalkTowardsBs()
    {
        if (!isAdmitted && rightOfWay.IsNextInLine && !Location.Current!.PathHandler!.IsShopFull) LeaveQueue();

        WalkForwards();
        if (isAdmitted && pathFollower.AtEndOfPath) stateMachine!.SetState(stateMachine.stateBrowseWalkIn);
    }

    /// <summary>Reserves a place at the shelves, and claims the way there.</summary>
    void LeaveQueue()
    {
        isAdmitted = true;
        var inPath = pathFollower.Path!;
        var wayToDoor = new RouteLeg(inPath, pathFollower.DistanceTraveled, inPath.Length);

        if (TryCreateBrowsePath(inPath)) rightOfWay.Claim(wayToDoor, new(browsePath!, 0, browsePath!.Length));
        else rightOfWay.Claim(wayToDoor);
    }

    bool TryCreateBrowsePath(WalkPath inPath)
    {
        if (Location.Current!.PathHandler!.GetBrowsePath(this) is not { } templatePath) return false;
        if (!BrowsePathPool.TryGet(templatePath, templatePath.Object.Parent!, out browsePath)) return false;

        browsePath.Object.Position = templatePath.Object.Position;
        browsePath.Object.Rotation = templatePath.Object.Rotation;
        browsePath.ConnectToEnd(inPath);
        return true;
    }

    void StartBrowseWalkIn()
    {
        if (browsePath is null)
        {
            SkipShop();
            return;
        }

        pathFollower.SetPath(browsePath, pathFollower.GetExcessDistance());
        VisitorEnteredShop();
    }

    void SkipShop()
    {
        outPath = Template.GetOutPath(dialogSnippet, canUseSteps) ?? pathFollower.Path!;
        rightOfWay.Claim(new RouteLeg(outPath, 0, outPath.Length));
        pathFollower.SetPath(outPath);
        pathFollower.TransitionToPath(null);
        stateMachine!.SetState(stateMachine.stateWalkFromBs);
    }

    void UpdateBrowseWalkIn()
    {
        WalkForwards();
        if (!pathFollower.AtEndOfPath) return;

        StandAtShelves();
        RecalculateSnippet();

        // Before the meeting is recorded, because a dialogue may be for the first one.
        bool canTalk = CanTalk;
        Template.Char?.SetOccured(Character.OC_MET);
        stateMachine!.SetState(canTalk ? stateMachine.stateBeforeDialog : stateMachine.stateBrowsing);
    }

    void StandAtShelves()
    {
        rightOfWay.IsStanding = true;
        pathFollower.UpdateDistanceTravelled();         // a step of no length, by which the legs learn of the stop
        animator?.Set(Person.ANIMATOR_SEARCHING, true);
    }

    void StartBrowsing()
    {
        OnVisitorBeganBrowsing.InvokeSafely(this);

        SaleManager.RequestSalesTestForVisitor(this, () =>
        {
            if (IsRunning && IsDayRunning) stateMachine!.SetState(stateMachine.stateTurnAround);
        });
    }

    void StartTurnAround()
    {
        outPath = Template.GetOutPath(dialogSnippet, canUseSteps)!;
        browsePath!.ConnectToStart(outPath);

        // Whoever has just spoken already faces the way out.
        facing?.Stop();
        var rotation = Object.Rotation;
        pathFollower.SetToEnd();
        Object.Rotation = rotation;

        // The way out is claimed before the place is released, so that whoever takes it gives way.
        rightOfWay.Claim(new RouteLeg(browsePath, browsePath.Length, 0), new(outPath, 0, outPath.Length));
        ReleasePlaceAtShelves();

        animator?.Set(Person.ANIMATOR_SEARCHING, false);
        StartCoroutine(TurnAround());
    }

    IEnumerator TurnAround()
    {
        yield return null;
        pathFollower.Turn(180, () => stateMachine!.SetState(stateMachine.stateBrowseWalkOut));
    }

    void StartBrowseWalkOut()
    {
        rightOfWay.IsStanding = false;
        OnVisitorStoppedBrowsing.InvokeSafely(this);
    }

    void UpdateBrowseWalkOut()
    {
        pathFollower.UpdateDistanceTravelledBackwards();
        pathFollower.FollowPathBackwards();
        if (pathFollower.AtStartOfPath) stateMachine!.SetState(stateMachine.stateWalkFromBs);
    }

    void StartWalkFromBs()
    {
        pathFollower.SetPath(outPath!, pathFollower.GetExcessDistanceBackwards());
        BrowsePathPool.Return(browsePath);
        browsePath = null;
        rightOfWay.IsWalkingAway = true;
        VisitorLeftShop();
    }

    void UpdateWalkFromBs()
    {
        if (pathFollower.InTransition) return;

        PauseOnSteps();
        WalkForwards();
        if (pathFollower.AtEndOfPath) Object.Destroy();
    }

    void WalkForwards()
    {
        pathFollower.UpdateDistanceTravelled();
        pathFollower.FollowPath();
    }

    void ReleasePlaceAtShelves() => Location.Current?.PathHandler?.RemoveVisitorFromBrowsePath(this);

    /// <summary>The states of one visit, each made of the visitor's methods of the same name.</summary>
    sealed class VisitorStateMachine(Visitor visitor) : StateMachine
    {
        public readonly State stateWalkTowardsBs = new(visitor.StartWalkTowardsBs, visitor.UpdateWalkTowardsBs);
        public readonly State stateBrowseWalkIn = new(visitor.StartBrowseWalkIn, visitor.UpdateBrowseWalkIn);
        public readonly State stateBeforeDialog = new(start: null, visitor.UpdateBeforeDialog);
        public readonly State stateDialog = new(visitor.StartDialog, visitor.UpdateDialog);
        public readonly State stateBrowsing = new(visitor.StartBrowsing);
        public readonly State stateTurnAround = new(visitor.StartTurnAround);
        public readonly State stateBrowseWalkOut = new(visitor.StartBrowseWalkOut, visitor.UpdateBrowseWalkOut);
        public readonly State stateWalkFromBs = new(visitor.StartWalkFromBs, visitor.UpdateWalkFromBs);

        public override void Start() => SetState(stateWalkTowardsBs);
    }
}
