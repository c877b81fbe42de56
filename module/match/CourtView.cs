/*
 * Turns the moments of Rally.Court into what is seen and heard on the match's stage. Each frame,
 * OnFrame moves the playback on once and shows both athletes between the same two moments;
 * OnAfterFrame then places the shuttle, once the hands have moved. MatchScreen calls OnPoint and
 * ShowWinner from outside. After ShowWinner the frames no longer touch the athletes, who then
 * belong to WinnerShow.
 */
using Engine;
using VTPublic.Audio;

namespace Q7B3;

/// <summary>Sits on the match's stage: shows the athletes and the shuttle, and lets them be heard.</summary>
public class CourtView : GameComponent
{
    PlayerView _own = null!, _guest = null!;
    Transform _shuttle = null!;
    Doves _doves = null!;

    protected override void OnCreated()
    {
        SoundBankManager.Instance.LoadBank("Match", true);
        // The listener takes the camera's place once, here, so positioned sounds are heard as from
        // where the camera stands at the start.
        Transform ear = SoundBankManager.Instance.SoundBankListener.Transform, camera = Transform.Find("Camera")!;
        (ear.Position, ear.Rotation) = (camera.Position, camera.Rotation);

        _shuttle = Transform.Find("Shuttle")!;
        // Only the own athlete is given a Sex; the guest keeps the default 0.
        _own = new(Transform.Find("Own")!, _shuttle) { Sex = 1 };
        _guest = new(Transform.Find("Guest")!, _shuttle);
        _doves = Transform.Find("Grounds/Flock")!.Owner.AddComponent<Doves>();
        var smash = Owner.AddComponent<SmashEffect>();
        _own.Struck = () =>
        {
            if (_own.Pose == Pose.Smash) smash.Play();
            FlightLog.Note(_own.Pose);
        };
        _guest.Struck = () => FlightLog.Note(_guest.Pose);
    }

    protected override void OnDisabled()
    {
        _own.Release();
        _guest.Release();
    }

    protected override void OnFrame()
    {
        if (_isOver) return;

        Playback court = Rally.Court;
        court.GoOn(Clock.Delta);
        (Moment last, Moment next) = (court.Last, court.Next);
        _own.Show(last.Own, next.Own, court);
        _guest.Show(last.Guest, next.Guest, court);
    }

    // After the clips, so that it keeps up with the hand that holds it
    protected override void OnAfterFrame()
    {
        (Moment last, Moment next) = (Rally.Court.Last, Rally.Court.Next);
        // One of the two moments is enough, so the shuttle stays in the hand until both have let
        // go, and does not drift between hand and flight. If both sides claim it, the own one
        // wins.
        bool ownHolds = last.Own.HoldsShuttle || next.Own.HoldsShuttle;
        if (ownHolds || last.Guest.HoldsShuttle || next.Guest.HoldsShuttle)
        {
            _shuttle.Position = (ownHolds ? _own : _guest).Hand.Position + Vector3.down * 0.15f;
            _shuttle.LocalRotation = Quaternion.Euler(90, 0, 0);
            return;
        }

        _shuttle.LocalPosition = Vector3.Lerp(last.Shuttle, next.Shuttle, Rally.Court.Part);
        // Between equal places there is no direction to look along, so the last rotation stays.
        if (next.Shuttle != last.Shuttle) _shuttle.LocalRotation = Quaternion.LookRotation(next.Shuttle - last.Shuttle);    // cork first
    }

    public void OnPoint(bool isOwn)
    {
        SoundBankManager.Instance.Post3DEventInPos(Rally.WasNetted ? "Net" : "Landing", _shuttle.Position);
        SoundBankManager.Instance.PostUIEvent(isOwn ? "PointWon" : "PointLost");
        _doves.Startle();
    }

    bool _isOver;

    /// <summary>From now on the cut scene moves the athletes, not the match.</summary>
    public void ShowWinner(bool isOwn)
    {
        _isOver = true;
        _shuttle.Owner.Active = false;
        WinnerShow.Play(Transform, isOwn ? _own : _guest, isOwn ? _guest : _own);
    }
}
